namespace Dawnmere.Play.Gallery;

/// <summary>The place before the town, as the login shows it.</summary>
public class LoginPlaceScene : GalleryScene
{
    public override string Name => "login place";

    public override bool IsReady => _isLoaded;

    protected virtual string Shot => "guding";

    private bool _isLoaded;

    public override void Build() => RoleSceneMgr.Instance.StartTask(Show());

    private System.Collections.IEnumerator Show()
    {
        yield return Super.LoadLoginMapEx();
        var stage = RoleSceneMgr.Instance;
        for (var i = 0; i < 6; i++)
        {
            stage.SetPillarIsShow(i, i is 0 or 1 or 5);
            stage.SetHeroIsShow(i, true);
            stage.SetDissolveIsShow(i, false);
        }
        stage.SceneCameraAni!.JumpTo(Arguments is [var shot, ..] ? shot : Shot);
        _isLoaded = true;
        if (Shot == "guding" && Arguments.Length == 0)
            yield break;
        Super.PlayAnimal();
        stage.SetHeroIsShow(0, false);
        stage.SetCreatedRoleIsShow(0, true);
    }
}

/// <summary>Behind the gate: the heroes on their pillars.</summary>
public sealed class RoleSelectionScene : LoginPlaceScene
{
    public override string Name => "turntable";

    protected override string Shot => "kaishi";
}
