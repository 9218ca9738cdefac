#pragma once

#include <gtest/gtest.h>

#include <string>

#include "tests/data/table_files.h"

/// Tables in which records find what they name.
class InTables : public testing::Test {
protected:
    InTables() { worldTables = &tables; }
    ~InTables() override { worldTables = nullptr; }

    void has(const std::string& name, const core::Amf& table) { ASSERT_EQ(install(tables, name, table), ""); }

    Tables tables;
};
