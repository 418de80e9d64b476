using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Guides;

namespace Dawnmere.Scripts.Home;

/// <summary>The screen of the world: it only holds the pieces, each of which knows its own business.</summary>
public sealed class HomeUIPart : DefaultPanel
{
    private const float FadeTime = 0.15f;

    /// <summary>What fades out while a work window is open.</summary>
    public List<UIWidget> Aside = [];

    public ActionBar Bar = null!;

    /// <summary>The last step back: from an aim, from the target, then to the options.</summary>
    public override bool TakesEscape => true;

    public override void OpenSound()
    {
    }

    public override void OnEscape()
    {
        if (Bar.CancelAim())
            return;
        if (Global.Data.GameScene is { SelectedSprite: not null } scene) scene.SelectedSprite = null;
        else UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Keys.Listen();
        WorkWindows.KeepPlaces();
        DungeonStatePart.Watch();
        Newcomer.Watch();
        var goal = WorkWindows.AnyOpen ? 0f : 1;
        foreach (var piece in Aside)
        {
            if (piece.alpha == goal)
                continue;
            piece.alpha = Math.Clamp(piece.alpha + (goal - 0.5f) * 2 * GameTime.RealDelta / FadeTime, 0, 1);
            // What cannot be seen takes no clicks.
            piece.Host.SetActive(piece.alpha > 0);
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Keys.Clear();
    }
}
