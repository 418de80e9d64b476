using System.Globalization;

namespace Dawnmere.Game;

// Copies constants of the game from the tables to <see cref="GData"/>.
public partial class BasePlayZone
{
    public static void InitializeGameArguments()
    {
        var data = Global.Data;
        var speed = ConfigSettings.GetSettingsSpeedConfig();
        var distance = ConfigSettings.GetSettingsDistanceConfig();
        var sprite = ConfigSettings.GetSettingsSpriteConfig();
        var colours = ConfigSettings.GetSettingsSpriteBrushes();
        var pack = ConfigSettings.GetSettingsGoodsPack();
        var alive = ConfigSettings.GetSettingsAlive();
        data.WalkUnitCost = speed.WalkUnitCost;
        data.RunUnitCost = speed.RunUnitCost;
        data.MaxAttackSlotTick = speed.MaxAttackSlotTick;
        data.SpeedTickList = Array.ConvertAll(speed.Tick.Split(',', StringSplitOptions.RemoveEmptyEntries), Global.SafeConvertToInt32);
        data.WalkStepWidth = distance.WalkStepWidth;
        data.RunStepWidth = distance.RunStepWidth;
        data.MaxAttackDistance = distance.MaxAttackDistance;
        data.MinAttackDistance = distance.MinAttackDistance;
        data.MaxMagicDistance = distance.MaxMagicDistance;
        data.MaxUnWatchDistance = distance.MaxUnWatchDistance;
        data.LifeTotalWidth = sprite.LifeTotalWidth;
        data.HoldWidth = sprite.HoldWidth;
        data.HoldHeight = sprite.HoldHeight;
        data.OtherNameBrushColor = ParseColour(colours.ClanBrushColor);
        // Names and factions share a colour.
        data.FactionBrushColor = data.SnameBrushColor = ParseColour(colours.SnameBrushColor);
        data.LifeBrushColor = ParseColour(colours.LifeBrushColor);
        data.GoodsPackOvertimeTick = pack.MaxOvertimeTick;
        data.GoodsDestroytimeTick = pack.PackDestroyTimeTick;
        data.AliveGoodsID = alive.GoodsID;
        data.AliveMaxLevel = alive.MaxLevel;
        data.TaskMaxFocusCount = ConfigSettings.GetSettingsTask().MaxFocusNum;
        data.ShowObstruction = ConfigSettings.ObstructionShow;
        data.ShowObsIndex = ConfigSettings.ObsZIndexShow;
        data.ShowCPUUsage = ConfigSettings.ShowCPUUsageShow;
        data.ShowFindWay = ConfigSettings.ShowFindWayShow;
        data.ShowPunish = ConfigSettings.PunishShow;
        data.ShowKeyPoints = ConfigSettings.KeyPointsShow;
        data.LevelUpExperienceList =
            [.. Enumerable.Range(0, ConfigLevelUp.GetLevelUpVODict().Count).Select(ConfigLevelUp.GetExperienceByLevel)];
        data.LevelUpExpProportionList = ReadRebirthExperience();
        InitMapTeleportsList();
        ConfigNPCs.LoadNPCNamesDict();
        ConfigMonsters.LoadMonsterNamesDict();
        ConfigGoods.LoadGoodsNamesDict();
    }

    private static Dictionary<int, double> ReadRebirthExperience()
    {
        var shares = new Dictionary<int, double>();
        var table = Global.GetGameResXml(Global.GetZhuanShengXmlFilePath());
        if (table == null) OBDebug.LogError("加载转生表失败");
        foreach (var rebirth in table?.ElementsList("ZhuanSheng") ?? [])
            shares[rebirth.GetAttributeInt("ChangeLifeID", -1)] = rebirth.GetAttributeDouble("ExpProportion", 1);
        return shares;
    }

    /// <summary>Reads "alpha,red,green,blue". Other texts give white.</summary>
    private static uint ParseColour(string text)
    {
        var parts = Array.ConvertAll(text.Split(','),
            static part => byte.TryParse(part, CultureInfo.InvariantCulture, out var value) ? value : 255u);
        return parts is [var alpha, var red, var green, var blue] ? alpha << 24 | red << 16 | green << 8 | blue : uint.MaxValue;
    }
}
