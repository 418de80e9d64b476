using Dawnmere.Engine;
using Dawnmere.Game;
using UI;
using ZaVidaRideva.GameEngine.Logic;

namespace Dawnmere.Play.Gallery;

/// <summary>Panels that ask the player for a text, over the meadow.</summary>
public abstract class QuestionScene : TerrainScene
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

/// <summary>Without a code no character is made while the game is by invitation.</summary>
public sealed class InvitationScene : QuestionScene
{
    public override string Name => "invitation";

    protected override void Ask() => UIManager.Instance.OpenUI(UIDefine.InviteActivityMessageBoxPart);
}

/// <summary>The box for any short text: a name, a greeting.</summary>
public sealed class EditBoxScene : QuestionScene
{
    public override string Name => "edit box";

    protected override void Ask()
    {
        // Scripts register it in the game.
        UIManager.Instance.Setting.Add((int)UIDefine.eCommonEditBox,
            new UIData("Common", typeof(CommonEditBox), typeof(DefaultLogic), UIData.UI_MASK_BlurBak), new Color(0, 0, 0, 0.5f));
        UIManager.Instance.OpenUI(UIDefine.eCommonEditBox, "请输入名字", null, null, 12);
    }
}
