/*
 * Steers the price range in which one unit may load. Fills, failures and dearer adverts of the
 * alternate unit go to SetPriceRangeMiddle, where GeneratePriceRange works out the new range and
 * SetPriceRange keeps it, stores its middle and sends floor and ceiling to the provider. Init must
 * come first, and InitParams before InitPriceRange, because the range is built from the row read
 * there. The stored middle lets the next run go on from the last price.
 */
namespace QuietPieces.Game.Ads;

/// <summary>What an advert should cost: the middle is what is hoped for.</summary>
public sealed class PriceRange(float middle, float floor, float ceiling)
{
    /// <summary>
    /// The constructor takes the middle first, then floor and ceiling. The middle needn't lie
    /// halfway: it is floorLength above the floor and ceilingLength below the ceiling.
    /// </summary>
    public float Middle => middle;

    public float Floor => floor;

    public float Ceiling => ceiling;
}

/// <summary>Tells the provider between which prices a unit may load.</summary>
public static class QelADRequestPriceSetter
{
    private const string PriceFloorKey = "jC7Fp";
    private const string PriceCeilingKey = "mCv4b";

    public static void SetRequestPriceFloor(string unit, AdType type, float floor) => Set(unit, type, PriceFloorKey, floor);

    public static void SetRequestPriceCeiling(string unit, AdType type, float ceiling) => Set(unit, type, PriceCeilingKey, ceiling);

    private static void Set(string unit, AdType type, string key, float price)
    {
        if (unit.Length > 0) QelAdManager.Sdk.SetExtraParameter(type, unit, key, FloatList.Text(price));
    }
}

/// <summary>One unit whose price is steered: up to what was paid last, and down a step after each load that found nothing.</summary>
public sealed class QelAdTypeDynamicStrategy(string adUnitId, AdType adType)
    : QelAdTypeCommonFinderStrategy(adType, adUnitId), IQelAlternateLoadedListener
{
    /// <summary>
    /// Floors are sums of floats, so a tiny difference from the least price still counts as having
    /// reached it.
    /// </summary>
    private const float Near = 0.001f;
    /// <summary>
    /// The key holds the type and not the unit, so another unit of the same type goes on from the
    /// price stored here.
    /// </summary>
    private readonly string MiddlePriceKey = "unit_id_middle_price_key_" + adType;
    private readonly string _fillsKey = "QelAdTypeDynamicStrategy-" + adType;
    private AdTypeDynamicConfig _row;
    private int priceDownType;
    private bool priceCeilingType;
    private int requestUpType;
    /// <summary>
    /// Failures since the last fill. A change of state 0 leaves it alone.
    /// </summary>
    private int ContinuousNoFillCount;
    private float _lastSetFloor;

    /// <summary>Null until the provider has started.</summary>
    public PriceRange? currentPriceRange { get; private set; }

    private static IBasicPreferences Preferences => QelAdManager.BasicPreferences;

    public override string StrategyName() => "Dynamic";

    /// <summary>
    /// With the floor at the least price, a further failure can't lower it. False while there is no
    /// range.
    /// </summary>
    public override bool IsFinalRequest(string adUnitId) =>
        currentPriceRange is { } range && Math.Abs(range.Floor - _row.requestPriceMin) <= Near;

    public void Init()
    {
        InitParams();
        InitPriceRange();
    }

    public void InitParams()
    {
        var settings = QelAdManager.AdRepository;
        _row = settings.GetAdTypeDynamicConfig(Type);
        priceDownType = settings.GetDynamicAdTypeDownType(Type);
        priceCeilingType = settings.GetDynamicAdTypeCeilingType(Type);
        requestUpType = settings.GetDynamicAdTypeUpType(Type);
    }

    /// <summary>Where the last run ended.</summary>
    public void InitPriceRange()
    {
        if (!Preferences.HasKey(MiddlePriceKey)) Preferences.SetFloat(MiddlePriceKey, _row.requestPriceMiddle);
        // State 0 lays the range around the stored middle and touches neither the count nor the
        // remembered fills.
        SetPriceRangeMiddle(Preferences.GetFloat(MiddlePriceKey, 0), 0);
    }

    /// <summary>One network says nothing of what it pays.</summary>
    public override void OnAdLoaded(QelAdInfo info)
    {
        // A fill moves the range both ways: a price below the present middle brings it down.
        if (info.FormatNetwork() != "facebook") SetPriceRangeMiddle(info.Ecpm(), 1);
    }

    public override void OnAdLoadFailed(QelAdError error)
    {
        // Errors that don't match leave the price as it is, and so does a failure before the first
        // range.
        if (currentPriceRange is { } range && error.MatchWaterFallFailErrorType()) SetPriceRangeMiddle(range.Middle, -1);
    }

    public void OnAlternateSuccess(QelAdInfo info)
    {
        // Works upwards only. It counts as a fill, so the run of failures ends too.
        if (currentPriceRange is { } range && info.Ecpm() > range.Middle) SetPriceRangeMiddle(info.Ecpm(), 1);
    }

    public void SetPriceRangeMiddle(float middle, int changeState) => SetPriceRange(GeneratePriceRange(middle, changeState));

    public void SetPriceRange(PriceRange range)
    {
        currentPriceRange = range;
        Preferences.SetFloat(MiddlePriceKey, range.Middle);
        // LowerCeiling starts from this floor when the down type is 3.
        _lastSetFloor = range.Floor;
        QelADRequestPriceSetter.SetRequestPriceFloor(Unit, Type, range.Floor);
        QelADRequestPriceSetter.SetRequestPriceCeiling(Unit, Type, range.Ceiling);
        FloorContainerExceptFloorLimit.RecordRequestPriceFromDynamic(
            Type, Unit, range.Floor, range.Ceiling, priceCeilingType, _row.requestPriceMax);
        // Without a unit object the range still stands and is stored; only the parameters for the
        // object are left out.
        if (QelAdManager.RetrieveQelAd(Unit, Type) is not { } ad) return;
        ad.externalParams["request_floor"] = range.Floor;
        ad.externalParams["request_ceiling"] = range.Ceiling;
    }

    /// <summary>Above 0: that much was paid. Below: nothing was found at this middle.</summary>
    public PriceRange GeneratePriceRange(float middle, int changeState)
    {
        float below = _row.floorLength, above = _row.ceilingLength, most = _row.requestPriceMax, least = _row.requestPriceMin;
        string label = "";
        float floor = middle - below;
        if (changeState > 0)
        {
            // With a middle of 10 and lengths of 2 below and 3 above, type 1 makes the price paid
            // the floor, giving 10, 12, 15. Type 3 uses the average of the remembered prices,
            // raised by RequestUpFloor. The rest keep the price as the middle: 8, 10, 13.
            floor = requestUpType switch
            {
                1 => middle,
                3 => FloatList.Remember(_fillsKey, _row.RequestNumberMax, middle).Average() * (1 + _row.RequestUpFloor),
                _ => floor,
            };
            ContinuousNoFillCount = 0;
        }
        else if (changeState < 0)
        {
            // The new ceiling less both lengths is the new floor. A middle of 10 with lengths 2
            // and 3 had the range 8, 10, 13; the plain step gives 3, 5, 8, so the old floor
            // becomes the ceiling.
            floor = LowerCeiling(middle, ref label) - above - below;
            // Counted only after LowerCeiling has read it, so the first failure in a row adds no
            // extra step.
            ContinuousNoFillCount++;
        }

        // The whole range is shifted and keeps its width: with a most of 12 and lengths 2 and 3, a
        // floor of 10 becomes 7. The least price is applied afterwards and wins if the two
        // conflict.
        if (priceCeilingType && floor + below + above > most) (floor, label) = (most - above - below, "T");
        floor = Math.Max(floor, least);
        if (QelAdManager.RetrieveQelAd(Unit, Type) is { } ad)
        {
            ad.externalParams["retry_request_number"] = ContinuousNoFillCount;
            // The object outlives this range, so a label from an earlier one has to be removed.
            if (label.Length > 0) ad.externalParams["ceiling_type"] = label;
            else ad.externalParams.Remove("ceiling_type");
        }

        // Middle and ceiling follow from the final floor, so the middle may differ from the one
        // passed in. The next failure starts from this one.
        return new PriceRange(floor + below, floor, floor + below + above);
    }

    /// <summary>To the present floor, and further with every failure in a row, if the settings want it.</summary>
    private float LowerCeiling(float middle, ref string label)
    {
        float ceiling = middle - _row.floorLength;
        // A middle far above the highest price would need many failures to come down, so it drops
        // there at once: from 20 with a highest price of 12, the ceiling is 12 and not 18.
        if (!priceCeilingType && middle > _row.requestPriceMax) (ceiling, label) = (_row.requestPriceMax, "F");
        // Type 2 with a floorLength of 2 and an interval of 1 takes a middle of 15 to 12 on the
        // second failure, where the plain step gives 13. Type 3 adds both lengths because the
        // caller subtracts them again, which leaves the last floor cut by a share: 10 with a
        // RequestDownFloor of 0.1 and a count of 2 becomes 8.
        return priceDownType switch
        {
            2 => ceiling - _row.priceDownInterval * ContinuousNoFillCount,
            3 => _row.ceilingLength + _row.floorLength + _lastSetFloor * (1 - _row.RequestDownFloor * ContinuousNoFillCount),
            _ => ceiling,
        };
    }
}
