#pragma once

#include "streams/observable.h"

namespace Vandrel {

class IGameSettingsService;
class ILocalPlayerPrefs;

// Where a network address lies.
struct GeoIpInformation {
    std::string Ip, CountryCode, CountryName, RegionCode, RegionName, City, ZipCode, TimeZone, Latitude, Longitude, MetroCode;
};

class IGetGeoIp {
public:
    virtual ~IGetGeoIp() = default;
    virtual Observable<GeoIpInformation> Execute() = 0;  // asked once; the answer is kept
};

class GetGeoIp final : public IGetGeoIp {
public:
    explicit GetGeoIp(std::string url) : _url(std::move(url)), _cached(std::make_shared<Maybe<GeoIpInformation>>()) {}
    Observable<GeoIpInformation> Execute() override;

private:
    std::string _url;
    std::shared_ptr<Maybe<GeoIpInformation>> _cached;
};

// The player's country: the one chosen in the settings, and the one that the network address was in at the first start. A
// server reads its own codes again, so their letters' case stays as it was given.
class IRegionService {
public:
    virtual ~IRegionService() = default;
    virtual Observable<Unit> InitializeRegion() = 0;  // always one item; without an answer the device's region counts
    virtual std::string GetRegion() const = 0;
    virtual std::string GetIpRegion() const = 0;
    virtual std::vector<std::string> GetAllRegions() const = 0;
    virtual void SetRegion(const std::string& countryCode) = 0;
};

// Where the game is played: two-letter codes, set from afar.
std::vector<std::string> RegionsOf(IGameSettingsService& settings);

class RegionService final : public IRegionService {
public:
    // allRegions is asked at each use: what it answers comes over the same client that needs this service.
    RegionService(std::shared_ptr<ILocalPlayerPrefs> localPlayerPrefs, std::shared_ptr<IGetGeoIp> getGeoIp,
                  std::function<std::vector<std::string>()> allRegions);
    Observable<Unit> InitializeRegion() override;
    std::string GetRegion() const override;
    std::string GetIpRegion() const override;
    std::vector<std::string> GetAllRegions() const override;
    void SetRegion(const std::string& countryCode) override;

private:
    std::shared_ptr<ILocalPlayerPrefs> _localPlayerPrefs;
    std::shared_ptr<IGetGeoIp> _getGeoIp;
    std::function<std::vector<std::string>()> _allRegions;
};

}  // namespace Vandrel
