namespace Dawnmere.Game;

/// <summary>The choice of a hero. The one that is chosen stands in the town.</summary>
public class RoleSelector : DefaultPanel
{
    private const int MostRoles = 4;

    public GButton[] Rows = [];
    public UILabel RoleNameTextBlock = null!, Calling = null!;
    public GButton EnterGameBtn = null!, CreateRoleBtn = null!, DeleteRoleBtn = null!, CancleDel = null!, BackBtn = null!;

    private List<SelectRoleData> _roles = [];
    private SelectRoleData? _chosen;

    public override void OnEnter(object?[] args)
    {
        _roles = args is [List<SelectRoleData> roles, ..] ? roles : [];
        Refresh();
        Choose(_roles.FirstOrDefault());
    }

    /// <summary>Shows what has become of the roles.</summary>
    public void Refresh()
    {
        for (var i = 0; i < Rows.Length; i++)
        {
            var (row, role) = (Rows[i], i < _roles.Count ? _roles[i] : null);
            row.Host.SetActive(role != null);
            if (role == null)
                continue;
            row.Text = role.name;
            row.LabelOther!.text = role.deleteTick >= 0
                ? string.Format(Global.GetLang("{0}后删除"), Global.GetTimeStrBySecEx(role.deleteTick))
                : $"{string.Format(Global.GetLang("{0}级"), role.level)} {Global.GetOccupationStr(role.occ)}";
        }
        if (_chosen != null && !_roles.Contains(_chosen)) Choose(_roles.FirstOrDefault());
        else ShowButtons();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        for (var i = 0; i < Rows.Length; i++)
        {
            var number = i;
            Rows[i].OnClick = _ => Choose(_roles[number]);
        }
        EnterGameBtn.OnClick = _ =>
        {
            if (_chosen is { deleteTick: < 0 } role) RoleManager.Enter(role);
        };
        CreateRoleBtn.OnClick = _ => Super.roleManager?.ShowCreateRolePanel();
        BackBtn.OnClick = _ => Super.OnExitRoleManagerEnterLogin();
        CancleDel.OnClick = _ => GameInstance.Game.CancelUnRemoveRole(_chosen!.roleID);
        DeleteRoleBtn.OnClick = _ => UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("删除角色"),
            string.Format(Global.GetLang("确定要删除{0}吗？十二小时内可以反悔。"), _chosen!.name), (answer, _) =>
            {
                if (answer == 0) GameInstance.Game.UnRemoveRole(_chosen!.roleID);
            });
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (Super.roleManager == null) RoleStage.Close();
    }

    private void Choose(SelectRoleData? role)
    {
        _chosen = role;
        for (var i = 0; i < Rows.Length; i++) Rows[i].Pressed = role != null && _roles.IndexOf(role) == i;
        RoleNameTextBlock.text = role?.name ?? "";
        Calling.text = role == null ? "" : $"{string.Format(Global.GetLang("{0}级"), role.level)} {Global.GetOccupationStr(role.occ)}";
        ShowButtons();
        RoleStage.Instance.Show(role == null ? null : new GSprite
        {
            Name = "Chosen",
            SpriteType = GSpriteTypes.Other,
            RoleID = role.roleID,
            RoleSex = role.sex,
            Occupation = role.occ,
            Wears = [.. (role.Selector?.GoodsDataList ?? []).Select(static item => item.GoodsID)],
        });
    }

    private void ShowButtons()
    {
        var isLeaving = _chosen is { deleteTick: >= 0 };
        EnterGameBtn.Host.SetActive(_chosen != null && !isLeaving);
        DeleteRoleBtn.Host.SetActive(_chosen != null && !isLeaving);
        CancleDel.Host.SetActive(isLeaving);
        CreateRoleBtn.Host.SetActive(_roles.Count < MostRoles);
    }
}
