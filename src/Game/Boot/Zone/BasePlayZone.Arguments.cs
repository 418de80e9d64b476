using System.Globalization;

namespace Dawnmere.Game;

// The constants of play, from the tables into the record that everybody reads.
public partial class BasePlayZone
{
    public static void InitializeGameArguments()
    {
        var data = Global.Data;
        var (speed, distance, sprite, colours) = (ConfigSettings.GetSettingsSpeedConfig(), ConfigSettings.GetSettingsDistanceConfig(),
            ConfigSettings.GetSettingsSpriteConfig(), ConfigSettings.GetSettingsSpriteBrushes());
        var (pack, alive) = (ConfigSettings.GetSettingsGoodsPack(), ConfigSettings.GetSettingsAlive());
        (data.WalkUnitCost, data.RunUnitCost, data.MaxAttackSlotTick) = (speed.WalkUnitCost, speed.RunUnitCost, speed.MaxAttackSlotTick);
        data.SpeedTickList = Array.ConvertAll(speed.Tick.Split(',', StringSplitOptions.RemoveEmptyEntries), Global.SafeConvertToInt32);
        (data.WalkStepWidth, data.RunStepWidth) = (distance.WalkStepWidth, distance.RunStepWidth);
        (data.MaxAttackDistance, data.MinAttackDistance, data.MaxMagicDistance) = (distance.MaxAttackDistance, distance.MinAttackDistance, distance.MaxMagicDistance);
        data.MaxUnWatchDistance = distance.MaxUnWatchDistance;
        (data.LifeTotalWidth, data.HoldWidth, data.HoldHeight) = (sprite.LifeTotalWidth, sprite.HoldWidth, sprite.HoldHeight);
        data.OtherNameBrushColor = Colour(colours.ClanBrushColor);
        // Names and factions share a colour.
        data.FactionBrushColor = data.SnameBrushColor = Colour(colours.SnameBrushColor);
        data.LifeBrushColor = Colour(colours.LifeBrushColor);
        (data.GoodsPackOvertimeTick, data.GoodsDestroytimeTick) = (pack.MaxOvertimeTick, pack.PackDestroyTimeTick);
        (data.AliveGoodsID, data.AliveMaxLevel) = (alive.GoodsID, alive.MaxLevel);
        data.TaskMaxFocusCount = ConfigSettings.GetSettingsTask().MaxFocusNum;
        (data.ShowObstruction, data.ShowObsIndex, data.ShowCPUUsage) = (ConfigSettings.ObstructionShow, ConfigSettings.ObsZIndexShow, ConfigSettings.ShowCPUUsageShow);
        (data.ShowFindWay, data.ShowPunish, data.ShowKeyPoints) = (ConfigSettings.ShowFindWayShow, ConfigSettings.PunishShow, ConfigSettings.KeyPointsShow);
        data.LevelUpExperienceList = [.. ConfigLevelUp.GetLevelUpVODict().OrderBy(static row => row.Key).Select(static row => row.Value.Value)];
        data.LevelUpExpProportionList = ReadRebirths();
        InitMapTeleportsList();
        ConfigNPCs.LoadNPCNamesDict();
        ConfigMonsters.LoadMonsterNamesDict();
        ConfigGoods.LoadGoodsNamesDict();
    }

    private static Dictionary<int, double> ReadRebirths()
    {
        var (shares, table) = (new Dictionary<int, double>(), Global.GetGameResXml(Global.GetZhuanShengXmlFilePath()));
        if (table == null) OBDebug.LogError("加载转生表失败");
        foreach (var rebirth in table?.ElementsList("ZhuanSheng") ?? [])
            shares[rebirth.GetAttributeInt("ChangeLifeID", -1)] = rebirth.GetAttributeDouble("ExpProportion", 1);
        return shares;
    }

    /// <summary>From "alpha,red,green,blue"; white when the table says it in another way.</summary>
    private static uint Colour(string text)
    {
        var parts = Array.ConvertAll(text.Split(','), static part => byte.TryParse(part, CultureInfo.InvariantCulture, out var value) ? value : 255u);
        return parts is [var alpha, var red, var green, var blue] ? alpha << 24 | red << 16 | green << 8 | blue : uint.MaxValue;
    }
}
