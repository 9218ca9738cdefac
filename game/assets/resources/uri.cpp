/*
 * Takes a file's name apart into filename, version and domain, and joins them again into a
 * download address or a path on the device. The domain is chosen from the beginning of the name
 * when the object is made and is kept from then on, even if the session's domains change. Local
 * domains are mere marks and never become part of an address.
 */
#include "game/assets/resources/uri.h"

#include "engine/files.h"
#include "game/assets/asset_services.h"
#include "game/core/amf.h"
#include "game/core/utils.h"

namespace {
constexpr char Separator = '?';
}

URI::URI(const std::string& name)
    : filename(extractFilename(name)), version(extractVersion(name)), domain(extractDomain(name)) {}

URI::URI(const core::Amf& saved) : URI(saved["f"], saved["v"], saved["d"]) {}

core::Amf URI::asAmf() const {
    core::Amf saved;
    saved["f"] = filename;
    saved["v"] = version;
    saved["d"] = domain;
    return saved;
}

// Splits at the last "?". Without one, rfind() gives npos and substr() returns the whole name.
std::string URI::extractFilename(const std::string& name) { return name.substr(0, name.rfind(Separator)); }

std::string URI::extractVersion(const std::string& name) {
    const size_t separator = name.rfind(Separator);
    return separator == std::string::npos ? "" : name.substr(separator + 1);
}

std::string URI::extractDomain(const std::string& name) {
    if (name.starts_with("static")) return localDomainDefault();
    const AssetServices::Domains domains = assetServices().domains();
    // Clans and shared pictures are the same for all worlds. Without the slash in front a shared picture
    // belongs to the player's own world.
    const bool isInfo = name.starts_with("/shared/images/") || name.starts_with("shared/images/u/clan/");
    // While the info domain is empty, shared files fall back to the game's domain.
    return isInfo && !domains.info.empty() ? domains.info : domains.game;
}

const std::string& URI::localDomainDefault() {
    static const std::string domain = "ld";
    return domain;
}

const std::string& URI::localDomainWritable() {
    static const std::string domain = "lw";
    return domain;
}

std::string URI::url() const { return version.empty() ? filename : filename + Separator + version; }
std::string URI::fullUrl() const { return isLocal() ? url() : domain + url(); }

std::string URI::fullPath() const {
    // The version belongs to the name on the device too, as url() includes it.
    if (domain == localDomainWritable()) return engine::Files::writablePath() + url();
    if (domain == localDomainDefault()) return engine::Files::fullPath(url());
    return {};
}

bool URI::doesExist() const { return Utils::isFileExists(fullPath()); }

bool URI::isImage() const {
    // Searches the whole name and not just its end, so "atlas.pvr.ccz" counts as well.
    const auto has = [this](const char* extension) { return filename.find(extension) != std::string::npos; };
    return has(".png") || has(".jpg") || has(".pvr");
}

bool URI::isMobileUrl(const std::string& name) { return name.starts_with("shared/images/smiles/"); }

URI URI::retinaVerison() const { return {Utils::getRetinaName(filename), version, domain}; }
