using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Windows;

/// <summary>Character window: equipment, stats and experience.</summary>
public sealed class HeroPart : DockedWindow
{
    /// <summary>The equipment slots in the order of <see cref="Slots"/>, each with the icon that is shown while it is empty.</summary>
    private static readonly (int Slot, string Icon)[] EquipSlots =
    [
        (GoodsInfo.Helmet, "helmet_1"), (GoodsInfo.Necklace, "necklace_1"), (GoodsInfo.Armour, "chest_1"), (GoodsInfo.Belt, "belt"),
        (GoodsInfo.Boots, "boots_1"),
        (GoodsInfo.Weapon, "sword_1"), (GoodsInfo.Shield, "shield_1"), (GoodsInfo.Gloves, "gloves_1"), (GoodsInfo.Ring, "ring_1"),
        (GoodsInfo.Amulet, "talisman_1"),
        (GoodsInfo.Wings, "wings_feather"), (GoodsInfo.Companion, "pet_wolf"),
    ];

    /// <summary>Part of the model's width that must fit into the frame when the hero is not riding. Wing tips may be cut off; otherwise the
    /// hero would be shown too small.</summary>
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

    public override void OnExit() => UIManager.Close(UIDefine.eShowDetailAttribPart);

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        for (var i = 0; i < EquipSlots.Length; i++)
        {
            var slot = Slots[i];
            slot.EquipSlot = EquipSlots[i].Slot;
            // An equipped item has its own tooltip.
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
        for (var i = 0; i < EquipSlots.Length; i++) Slots[i].Show(GoodsInfo.FindWorn(EquipSlots[i].Slot), EquipSlots[i].Icon);
        UpdateModel();
        UpdateStats();
    }

    /// <summary>Shows the hero as he appears in the world, with his mount. Does nothing if his appearance has not changed.</summary>
    private void UpdateModel()
    {
        var role = Global.Data.roleData!;
        var worn = (role.GoodsDataList ?? []).FindAll(static item => item.Using > 0
            && ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID) is { ResName.Length: > 0 });
        var ids = worn.Select(static item => item.GoodsID).Append((int)role.HorseDbID).Concat(role.TaoZhuangIDs?.Keys.AsEnumerable() ?? []);
        var outfit = string.Join(' ', ids);
        if (_shownOutfit == outfit)
            return;
        _shownOutfit = outfit;
        Model.WidthShare = role.HorseDbID > 0 ? 1 : SpanOnFoot;
        UIHelper.LoadRoleRes(Model.Stage, role.Occupation, role.RoleSex, ModelType.Leader, worn, sets: role.TaoZhuangIDs,
            mount: HorseShowType.DisplayLeader);
    }

    private void UpdateStats()
    {
        var role = Global.Data.roleData!;
        var attack = role.Occupation switch
        {
            OccType.Warrior => ExtPropIndexes.MinAttack,
            OccType.Magician => ExtPropIndexes.MinMAttack,
            _ => ExtPropIndexes.MinDAttack,
        };
        RoleName.text = role.RoleName;
        AttackName.text = ExtPropIndexes.ExtPropIndexChineseNames[attack];
        Attack.text = RangeText(attack);
        DefenceText.text = RangeText(ExtPropIndexes.MinDefense);
        MagicDefence.text = RangeText(ExtPropIndexes.MinMDefense);
        // Read all values from the same stats, because the role data gets the new maximum health a moment later.
        Life.text = $"{StatOf(ExtPropIndexes.MaxLifeV):N0}";
        Magic.text = $"{StatOf(ExtPropIndexes.MaxMagicV):N0}";
        Power.text = $"{role.CombatForce:N0}";
    }

    /// <summary>Formats a stat that is a range. Its maximum is stored after the minimum.</summary>
    private static string RangeText(int minStat) => GoodsInfo.FormatRange((int)StatOf(minStat), (int)StatOf(minStat + 1));

    private static double StatOf(int stat) => Global.Data.CurrentRolePropFields is { } stats && stat < stats.Length ? stats[stat] : 0;
}
