namespace Dawnmere.Play.Gallery;

/// <summary>The panel of the realm's masters, page by page.</summary>
public sealed class MasterScene : WidgetScene
{
    public override string Name => "masters";

    protected override void Fill()
    {
        GameInstance.Game.CurrentSession.roleData = new RoleData { RoleName = "Anna", GMAuth = 1, VIPLevel = 3, RoleID = 200_011 };
        UIManager.Instance.OpenUI(UIDefine.TestCodePart);
    }
}
