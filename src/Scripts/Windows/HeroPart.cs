namespace Dawnmere.Scripts.Windows;

/// <summary>Who the hero is, what he wears and what he is worth.</summary>
public sealed class HeroPart : GoodsWindow
{
    /// <summary>The kinds of gear, in the order of the places: left from above, then right.</summary>
    private static readonly int[] Places = [0, 5, 1, 23, 4, 11, 18, 3, 6, 22];

    public List<GoodsSlot> Worn = [];
    public UISprite Face = null!;
    public UILabel Title = null!, Calling = null!, Left = null!, Right = null!, ExperienceText = null!;
    public GImgProgressBar Experience = null!;

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        Slots.AddRange(Worn);
    }

    protected override void Redraw()
    {
        var role = Global.Data.roleData!;
        var worn = (role.GoodsDataList ?? []).Where(static item => item.Using > 0).ToList();
        for (var i = 0; i < Worn.Count; i++)
            Worn[i].Show(worn.Find(item => ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID) is { } row && PlaceOf(row) == Places[i]));
        Face.spriteName = $"face_{role.RoleSex}";
        (Title.text, Calling.text) = (role.RoleName, $"{string.Format(Global.GetLang("{0}级"), role.Level)}  {Global.GetOccupationStr(role.Occupation)}");
        var attack = role.Occupation switch { 0 => ExtPropIndexes.MinAttack, 1 => ExtPropIndexes.MinMAttack, _ => ExtPropIndexes.MinDAttack };
        Left.text = $"{Row("攻击", Range(attack))}\n{Row("防御", Range(ExtPropIndexes.MinDefense))}\n{Row("魔法防御", Range(ExtPropIndexes.MinMDefense))}";
        Right.text = $"{Row("生命", $"{role.MaxLifeV}")}\n{Row("魔法", $"{role.MaxMagicV}")}\n{Row("战斗力", $"{role.CombatForce}")}";
        var needed = ConfigLevelUp.GetExperienceByLevel(role.Level);
        (Experience.Percent, ExperienceText.text) = (needed > 0 ? (double)role.Experience / needed : 0, $"{role.Experience:N0} / {needed:N0}");
    }

    private static string Row(string name, string value) => $"[A9BDBB]{Global.GetLang(name)}[-]  {value}";

    private static string Range(int least) => Global.Data.CurrentRolePropFields is { } sheet && least + 1 < sheet.Length ? $"{(int)sheet[least]} – {(int)sheet[least + 1]}" : "–";
}
