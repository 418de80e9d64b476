using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Windows;

/// <summary>The hero himself: what he wears, what he is worth, how far the next level is.</summary>
public sealed class HeroPart : DockedWindow
{
    /// <summary>From the top, the left column before the right one, then those at his feet; each with the picture of what could be worn there.</summary>
    private static readonly (int Place, string Picture)[] Places =
    [
        (GoodsKind.Helmet, "helmet_1"), (GoodsKind.Necklace, "necklace_1"), (GoodsKind.Armour, "chest_1"), (GoodsKind.Belt, "belt"), (GoodsKind.Boots, "boots_1"),
        (GoodsKind.Weapon, "sword_1"), (GoodsKind.Shield, "shield_1"), (GoodsKind.Gloves, "gloves_1"), (GoodsKind.Ring, "ring_1"), (GoodsKind.Amulet, "talisman_1"),
        (GoodsKind.Wings, "wings_feather"), (GoodsKind.Companion, "pet_wolf"),
    ];

    /// <summary>How much of his width counts while he stands: enough for his wings from the front. Aslant or from behind, their tips may reach beyond the
    /// picture; else he would be small for them.</summary>
    private const float OnFoot = 0.7f;

    public GoodsSlot[] Slots = [];
    public ModelPreview Figure = null!;
    public UILabel RoleName = null!, Calling = null!, AttackName = null!, Attack = null!, Defence = null!,
        MagicDefence = null!, Life = null!, Magic = null!, Power = null!, ExperienceText = null!;
    public GImgProgressBar Experience = null!;
    public GButton AllBtn = null!;

    private (int Level, long Experience, long Mount, Dictionary<int, byte>? Sets) _shown = (-1, 0, 0, null);
    private string _looks = "";

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        Redraw();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        for (var i = 0; i < Places.Length; i++)
        {
            var slot = Slots[i];
            slot.Place = Places[i].Place;
            // What he wears there has a tip of its own.
            slot.Host.AddComponent<TooltipText>().Say = () => slot.Item == null ? GoodsKind.NameOf(slot.Place) : "";
        }
        AllBtn.OnClick = static _ => WindowDock.Switch(UIDefine.eShowDetailAttribPart);
        RegisterUIEvent(EventType.RefreshGoodsCount, _ => Redraw());
        RegisterUIEvent(EventType.RefreshRoleAttributeUIData, _ => ShowValues());
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Global.Data.roleData is not { } role || _shown == (role.Level, role.Experience, role.HorseDbID, role.TaoZhuangIDs))
            return;
        _shown = (role.Level, role.Experience, role.HorseDbID, role.TaoZhuangIDs);
        ShowFigure();
        Calling.text = PlayerLabel.Describe(role.Level, role.Occupation);
        var needed = ConfigLevelUp.GetExperienceByLevel(role.Level);
        var isHighest = needed == long.MaxValue;
        Experience.Percent = isHighest ? 1 : (double)role.Experience / needed;
        ExperienceText.text = isHighest ? $"{role.Experience:N0}" : $"{role.Experience:N0} / {needed:N0}";
    }

    private void Redraw()
    {
        for (var i = 0; i < Places.Length; i++) Slots[i].Show(GoodsKind.WornAt(Places[i].Place), Places[i].Picture);
        ShowFigure();
        ShowValues();
    }

    /// <summary>As he goes through the world, on his mount too. What has no model changes nothing.</summary>
    private void ShowFigure()
    {
        var role = Global.Data.roleData!;
        var worn = (role.GoodsDataList ?? []).FindAll(static item => item.Using > 0 && ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID) is { ResName.Length: > 0 });
        var looks = string.Join(' ', worn.Select(static item => item.GoodsID).Append((int)role.HorseDbID).Concat(role.TaoZhuangIDs?.Keys.AsEnumerable() ?? []));
        if (_looks == looks)
            return;
        _looks = looks;
        Figure.WidthShare = role.HorseDbID > 0 ? 1 : OnFoot;
        UIHelper.LoadRoleRes(Figure.Stage, role.Occupation, role.RoleSex, ModelType.Leader, worn, sets: role.TaoZhuangIDs, mount: HorseShowType.DisplayLeader);
    }

    private void ShowValues()
    {
        var role = Global.Data.roleData!;
        var attack = role.Occupation switch { OccType.Warrior => ExtPropIndexes.MinAttack, OccType.Magician => ExtPropIndexes.MinMAttack, _ => ExtPropIndexes.MinDAttack };
        RoleName.text = role.RoleName;
        AttackName.text = ExtPropIndexes.ExtPropIndexChineseNames[attack];
        (Attack.text, Defence.text, MagicDefence.text) = (Range(attack), Range(ExtPropIndexes.MinDefense), Range(ExtPropIndexes.MinMDefense));
        // All from one sheet: the role itself hears of its new limits a moment later.
        (Life.text, Magic.text, Power.text) = ($"{Of(ExtPropIndexes.MaxLifeV):N0}", $"{Of(ExtPropIndexes.MaxMagicV):N0}", $"{role.CombatForce:N0}");
    }

    /// <summary>The greatest value stands behind the least.</summary>
    private static string Range(int least) => GoodsKind.Range((int)Of(least), (int)Of(least + 1));

    private static double Of(int value) => Global.Data.CurrentRolePropFields is { } sheet && value < sheet.Length ? sheet[value] : 0;
}
