namespace Dawnmere.Game;

/// <summary>Gives a character another name, and shows what that costs.</summary>
public sealed class RoleChangeNamePart : DefaultPanel
{
    private const int PromptTextId = 193;

    public TextBox NameTxt = null!;
    public GButton ChangeBtn = null!, CloseBtn = null!;
    public UISprite sp_MoneyIcon = null!;
    public UILabel lbl_MoneyCount = null!, NameRule = null!;

    public int m_RoleID { get; private set; }

    public int m_TokenCount { get; private set; }

    public static int m_EnterType { get; private set; }

    public static void Show(int roleID, int tokenCount, int enterType) =>
        UIManager.Instance.OpenUI(UIDefine.eRoleChangeNamePart, roleID, tokenCount, enterType);

    public static void CloseWindow() => UIManager.Instance.CloseUIById(UIDefine.eRoleChangeNamePart);

    public override void OnEnter(object?[] args)
    {
        if (args is [int roleID, int tokens, int type, ..]) Set(roleID, tokens, type);
        FocusInput(NameTxt);
    }

    public void Set(int roleID, int tokenCount, int enterType)
    {
        m_RoleID = roleID;
        m_TokenCount = tokenCount;
        m_EnterType = enterType;
        var cost = ConfigSystemParam.GetSystemParamByName("ReNameCost")?.Split(',') ?? [];
        var isKnown = cost.Length >= 2 && cost[1] != "0";
        sp_MoneyIcon.Host.SetActive(isKnown);
        lbl_MoneyCount.Host.SetActive(isKnown);
        if (!isKnown)
        {
            // Centre the button, because there is no price beside it.
            ChangeBtn.Transform.LocalPosition = ChangeBtn.Transform.LocalPosition with { X = 0 };
            return;
        }
        if (cost[0] is "40" or "50") sp_MoneyIcon.spriteName = cost[0] == "40" ? "YuanBao" : "YuanBao_Suo";
        lbl_MoneyCount.text = cost[1];
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        NameTxt.placeholder = LangVO.GetContent(PromptTextId);
        NameTxt.TextChanged += (_, _) => RoleCreator.ShowLengthRule(NameRule, NameTxt.Text);
        RoleCreator.ShowLengthRule(NameRule, "");
        ChangeBtn.OnClick = _ => RequestNameChange(NameTxt.Text);
        CloseBtn.OnClick = static _ => CloseWindow();
        Global.PlayOpenAnim(Host);
    }

    private void RequestNameChange(string name)
    {
        if (name.Length == 0 || name == LangVO.GetContent(PromptTextId))
            RoleManager.ShowMessage(Global.GetLang("抱歉,请输入要创建的角色名称!"));
        else if (Global.IsRoleNameValid(name, 0))
        {
            LoginFlow.BeginRequest("");
            RoleCreator.JudgeIsNameLegal(name, answer =>
            {
                if (!this.Exists())
                    return;
                if (RoleCreator.FindAcceptedName(answer) is { } accepted)
                {
                    GameInstance.Game.ChangeName(m_RoleID, accepted);
                    return;
                }
                LoginFlow.EndRequest();
                RoleCreator.ShowRefusal(answer, NameTxt);
            });
        }
        else if (name.Length >= RoleNames.MinLength)
            NameTxt.SelectToReplace();
    }
}
