namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>Shows a speech bubble above a character.</summary>
    public void ShowRoleTalkText(int roleID, string talkText)
    {
        if (FindSprite(roleID == Global.Data.RoleID ? "Leader" : $"Role_{roleID}") is not { } sprite)
            return;
        Global.Data.TalkDict[roleID] = Global.GetCorrectLocalTime();
        sprite.VTalk = talkText;
    }
}
