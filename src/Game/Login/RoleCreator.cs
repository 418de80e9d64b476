namespace Dawnmere.Game;

/// <summary>The making of a hero: a calling, man or woman, and a name.</summary>
public class RoleCreator : DefaultPanel
{
    private const int LongestName = 6;

    /// <summary>What a new hero of each calling holds, and what it wears in the picture.</summary>
    private static readonly int[] Weapons = [2001, 2002, 2003], Clothes = [3003, 3003, 3002];

    private static readonly string[] Callings =
    [
        "站在最前面，用剑开路。", "呼唤火焰与寒冰，最好离远一点。", "弓不离手，也懂得治疗。",
    ];

    public GButton[] Occupations = [], Sexes = [];
    public TextBox RoleName = null!;
    public UILabel Description = null!;
    public GButton CreateBtn = null!, BackBtn = null!, RandomBtn = null!;

    private int _occupation, _sex, _others;

    public override void OnEnter(object?[] args)
    {
        _others = args is [int count, ..] ? count : 0;
        _sex = Random.Shared.Next(2);
        BackBtn.Text = Global.GetLang(_others > 0 ? "返回" : "退出登录");
        ChooseName();
        Choose(Random.Shared.Next(Occupations.Length), _sex);
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        for (var i = 0; i < Occupations.Length; i++)
        {
            var number = i;
            Occupations[i].OnClick = _ => Choose(number, _sex);
        }
        for (var i = 0; i < Sexes.Length; i++)
        {
            var number = i;
            Sexes[i].OnClick = _ => Choose(_occupation, number);
        }
        RandomBtn.OnClick = _ => ChooseName();
        CreateBtn.OnClick = _ => Create();
        BackBtn.OnClick = _ =>
        {
            if (_others > 0) RoleManager.ShowRoles(Super.roleManager!.mRoleDatas);
            else Super.OnExitRoleManagerEnterLogin();
        };
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (Super.roleManager == null) RoleStage.Close();
    }

    private void Create()
    {
        var name = RoleName.Text.Trim();
        if (name.Length is < 2 or > LongestName)
            RoleManager.Tell(Global.GetLang("名字要有二到六个字"));
        else
            GameInstance.Game.CreateRole(_sex, _occupation, name, Global.Data.GameServerID, "");
    }

    private void ChooseName() => RoleName.Text = ConfigName.Instance.GetRandomName(_sex);

    private void Choose(int occupation, int sex)
    {
        (_occupation, _sex) = (occupation, sex);
        for (var i = 0; i < Occupations.Length; i++) Occupations[i].Pressed = i == occupation;
        for (var i = 0; i < Sexes.Length; i++) Sexes[i].Pressed = i == sex;
        Description.text = Global.GetLang(Callings[occupation]);
        RoleStage.Instance.Show(new GSprite
        {
            Name = "New hero",
            SpriteType = GSpriteTypes.Other,
            RoleSex = sex,
            Occupation = occupation,
            Wears = [Weapons[occupation], Clothes[occupation]],
        });
    }
}
