using Dawnmere.Engine;
using Dawnmere.Game;
using UI;
using ZaVidaRideva.GameEngine.Logic;

namespace Dawnmere.Play.Gallery;

/// <summary>Base of scenes with a panel that asks the player for a text.</summary>
public abstract class TextQuestionScene : TerrainScene
{
    protected override string Terrain => "meadow";

    protected override void BuildContent()
    {
        base.BuildContent();
        Global.MainCamera = Camera;
        Ask();
    }

    protected abstract void Ask();
}

/// <summary>The question for an invitation code, which servers can require for new characters.</summary>
public sealed class InvitationScene : TextQuestionScene
{
    public override string Name => "invitation code";

    protected override void Ask() => UIManager.Instance.OpenUI(UIDefine.InviteActivityMessageBoxPart);
}

/// <summary>The dialog for a short text, such as a name.</summary>
public sealed class EditBoxScene : TextQuestionScene
{
    public override string Name => "edit box";

    protected override void Ask()
    {
        // In the game the scripts register this panel.
        UIManager.Instance.Setting.Add((int)UIDefine.eCommonEditBox,
            new UIData("Common", typeof(CommonEditBox), typeof(DefaultLogic), UIData.UI_MASK_BlurBak), new Color(0, 0, 0, 0.5f));
        UIManager.Instance.OpenUI(UIDefine.eCommonEditBox, "请输入名字", null, null, 12);
    }
}
