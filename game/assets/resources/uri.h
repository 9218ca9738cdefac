#pragma once

#include <string>

namespace core {
class Amf;
}

/// The address of a file: its name, its version and where it lives. Game data writes addresses as names:
///
///     static/data/atlas_gui.plist                 a file of the package
///     shared/images/u/clan/7.png?ux=1364292764    a file on the session's server, in that version
class URI {
public:
    URI() = default;
    URI(const std::string& filename, const std::string& version, const std::string& domain)
        : filename(filename), version(version), domain(domain) {}
    explicit URI(const std::string& name);
    explicit URI(const char* name) : URI(std::string(name)) {}
    /// As asAmf() has written it.
    explicit URI(const core::Amf& saved);
    core::Amf asAmf() const;

    /// The name without the version. For a stored copy: its path below the writable folder.
    const std::string& getFilename() const { return filename; }
    const std::string& getVersion() const { return version; }
    /// What stands in front of the name to download it, or one of the local domains. Empty for a server's
    /// file while there is no session.
    const std::string& getDomain() const { return domain; }

    static std::string extractFilename(const std::string& name);
    static std::string extractVersion(const std::string& name);
    static std::string extractDomain(const std::string& name);

    /// Files of the package.
    static const std::string& localDomainDefault();
    /// Files below the writable folder.
    static const std::string& localDomainWritable();

    bool isEmpty() const { return filename.empty() && version.empty() && domain.empty(); }
    bool isLocal() const { return domain == localDomainDefault() || domain == localDomainWritable(); }
    /// The name again; only a "?" with nothing behind it is gone.
    std::string url() const;
    /// With the domain of a server's file in front.
    std::string fullUrl() const;
    /// On the device; empty for a server's file.
    std::string fullPath() const;
    bool doesExist() const;
    /// Also when it is packed.
    bool isImage() const;
    /// Of a picture that only the mobile game has.
    static bool isMobileUrl(const std::string& name);

    URI withoutVersion() const { return {filename, {}, domain}; }
    URI retinaVerison() const;

    bool operator==(const URI&) const = default;

private:
    std::string filename, version, domain;
};
