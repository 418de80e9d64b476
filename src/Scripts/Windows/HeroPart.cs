using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Windows;

/// <summary>The hero himself: what he wears, what he is worth, how far the next level is.</summary>
public sealed class HeroPart : DockedWindow
{
    /// <summary>From the top, the left column before the right one, then those at his feet; each with the picture of what could be worn there.</summary>
    private static readonly (int Place, string Picture)[] EquipSlots =
    [
        (GoodsInfo.Helmet, "helmet_1"), (GoodsInfo.Necklace, "necklace_1"), (GoodsInfo.Armour, "chest_1"), (GoodsInfo.Belt, "belt"), (GoodsInfo.Boots, "boots_1"),
        (GoodsInfo.Weapon, "sword_1"), (GoodsInfo.Shield, "shield_1"), (GoodsInfo.Gloves, "gloves_1"), (GoodsInfo.Ring, "ring_1"), (GoodsInfo.Amulet, "talisman_1"),
        (GoodsInfo.Wings, "wings_feather"), (GoodsInfo.Companion, "pet_wolf"),
    ];

    /// <summary>How much of his width counts while he stands: enough for his wings from the front. Aslant or from behind, their tips may reach beyond the
    /// picture; else he would be small for them.</summary>
    private const float SpanOnFoot = 0.7f;

    public GoodsSlot[] Slots = [];
    public ModelPreview Model = null!;
    public UILabel RoleName = null!, LevelAndClass = null!, AttackName = null!, Attack = null!, DefenceText = null!,
        MagicDefence = null!, Life = null!, Magic = null!, Power = null!, ExperienceText = null!;
    public GImgProgressBar Experience = null!;
    public GButton AllStatsBtn = null!;

    private (int Level, long Experience, long Mount, Dictionary<int, byte>? Sets) _shown = (-1, 0, 0, null);
    private string _shownOutfit = "";

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        Redraw();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        for (var i = 0; i < EquipSlots.Length; i++)
        {
            var slot = Slots[i];
            slot.EquipSlot = EquipSlots[i].Place;
            // What he wears there has a tip of its own.
            slot.Host.AddComponent<TooltipText>().GetText = () => slot.Item == null ? GoodsInfo.KindNameOf(slot.EquipSlot) : "";
        }
        AllStatsBtn.OnClick = static _ => WindowDock.Toggle(UIDefine.eShowDetailAttribPart);
        RegisterUIEvent(EventType.RefreshGoodsCount, _ => Redraw());
        RegisterUIEvent(EventType.RefreshRoleAttributeUIData, _ => UpdateStats());
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Global.Data.roleData is not { } role || _shown == (role.Level, role.Experience, role.HorseDbID, role.TaoZhuangIDs))
            return;
        _shown = (role.Level, role.Experience, role.HorseDbID, role.TaoZhuangIDs);
        UpdateModel();
        LevelAndClass.text = PlayerLabel.LevelAndClass(role.Level, role.Occupation);
        var needed = ConfigLevelUp.GetExperienceByLevel(role.Level);
        var isHighest = needed == long.MaxValue;
        Experience.Percent = isHighest ? 1 : (double)role.Experience / needed;
        ExperienceText.text = isHighest ? $"{role.Experience:N0}" : $"{role.Experience:N0} / {needed:N0}";
    }

    private void Redraw()
    {
        for (var i = 0; i < EquipSlots.Length; i++) Slots[i].Show(GoodsInfo.FindWorn(EquipSlots[i].Place), EquipSlots[i].Picture);
        UpdateModel();
        UpdateStats();
    }

    /// <summary>As he goes through the world, on his mount too. What has no model changes nothing.</summary>
    private void UpdateModel()
    {
        var role = Global.Data.roleData!;
        var worn = (role.GoodsDataList ?? []).FindAll(static item => item.Using > 0 && ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID) is { ResName.Length: > 0 });
        var looks = string.Join(' ', worn.Select(static item => item.GoodsID).Append((int)role.HorseDbID).Concat(role.TaoZhuangIDs?.Keys.AsEnumerable() ?? []));
        if (_shownOutfit == looks)
            return;
        _shownOutfit = looks;
        Model.WidthShare = role.HorseDbID > 0 ? 1 : SpanOnFoot;
        UIHelper.LoadRoleRes(Model.Stage, role.Occupation, role.RoleSex, ModelType.Leader, worn, sets: role.TaoZhuangIDs, mount: HorseShowType.DisplayLeader);
    }

    private void UpdateStats()
    {
        var role = Global.Data.roleData!;
        var attack = role.Occupation switch { OccType.Warrior => ExtPropIndexes.MinAttack, OccType.Magician => ExtPropIndexes.MinMAttack, _ => ExtPropIndexes.MinDAttack };
        RoleName.text = role.RoleName;
        AttackName.text = ExtPropIndexes.ExtPropIndexChineseNames[attack];
        (Attack.text, DefenceText.text, MagicDefence.text) = (RangeText(attack), RangeText(ExtPropIndexes.MinDefense), RangeText(ExtPropIndexes.MinMDefense));
        // All from one sheet: the role itself hears of its new limits a moment later.
        (Life.text, Magic.text, Power.text) = ($"{StatOf(ExtPropIndexes.MaxLifeV):N0}", $"{StatOf(ExtPropIndexes.MaxMagicV):N0}", $"{role.CombatForce:N0}");
    }

    /// <summary>The greatest value stands behind the least.</summary>
    private static string RangeText(int least) => GoodsInfo.FormatRange((int)StatOf(least), (int)StatOf(least + 1));

    private static double StatOf(int value) => Global.Data.CurrentRolePropFields is { } sheet && value < sheet.Length ? sheet[value] : 0;
}
