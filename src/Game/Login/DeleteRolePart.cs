namespace Dawnmere.Game;

/// <summary>The character to be deleted.</summary>
public sealed class RoleInfo
{
    public int nID, nLevel, OccupType, nChangeLifeCount, hasSecondPassword;
    public string strName = "";
}

/// <summary>Asks before a character is deleted. To confirm, the player types four characters.</summary>
public sealed class DeleteRolePart : DefaultPanel
{
    /// <summary>Without characters such as O and 0, which look alike. The first one is never used.</summary>
    private const string CodeCharacters = "ABCDEFGHJKMNPQRSTUXYZ23456789";

    private const int CodeLength = 4;

    public TextBox m_InPut = null!;
    public UILabel m_LblYanZhengMa = null!, staticTitle = null!, warningTips = null!, m_RoleName = null!, m_RoleOccups = null!,
        m_RolLevel = null!;
    public GButton m_BtnSure = null!, m_BtnCancel = null!, m_BtnClose = null!;

    [NotSerialized] public DPSelectedItemEventHandler? ItemEventHandler;
    [NotSerialized] public RoleInfo? m_RoleInfo;

    public static string MakeYanZhengMa() =>
        string.Concat(Enumerable.Range(0, CodeLength).Select(static _ => CodeCharacters[Random.Shared.Next(1, CodeCharacters.Length)]));

    public override void OnEnter(object?[] args)
    {
        if (args is not [RoleInfo role, DPSelectedItemEventHandler handler, ..])
            return;
        m_RoleInfo = role;
        ItemEventHandler = handler;
        m_RoleName.text = role.strName;
        m_RoleOccups.text = Global.GetOccupationStr(role.OccupType);
        m_RolLevel.text = string.Format(Global.GetLang("{0}级"), role.nLevel)
            + (role.nChangeLifeCount > 0 ? string.Format(Global.GetLang("[神{0}]"), role.nChangeLifeCount) : "");
        warningTips.text = string.Format(Global.GetLang("是否删除{0}?一旦删除将不可恢复，请三思啊！"), role.strName);
        FocusInput(m_InPut);
    }

    /// <summary>The Enter key confirms if the player has typed something, else it cancels.</summary>
    public override void OnConfirm() => (m_InPut.Text.Length > 0 ? m_BtnSure : m_BtnCancel).Press();

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        m_BtnSure.Text = Global.GetLang("狠心删除");
        m_BtnCancel.Text = Global.GetLang("手下留情");
        m_InPut.Text = "";
        m_InPut.placeholder = Global.GetLang("请输入验证码");
        staticTitle.text = Global.GetLang("删除角色");
        m_LblYanZhengMa.text = MakeYanZhengMa();
        m_BtnSure.OnClick = _ => SendAnswer(0);
        m_BtnCancel.OnClick = m_BtnClose.OnClick = _ => SendAnswer(1);
        Global.PlayOpenAnim(Host);
    }

    private void SendAnswer(int id) => ItemEventHandler?.Invoke(this, new DPSelectedItemEventArgs { ID = id });
}
