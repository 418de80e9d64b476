namespace Dawnmere.Play.Gallery;

/// <summary>The 3D background of the login. An argument chooses another camera shot.</summary>
public class LoginBackgroundScene : GalleryScene
{
    public override string Name => "login background";

    public override bool IsReady => _isLoaded;

    protected virtual string CameraShot => "guding";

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
        stage.SceneCameraAni!.JumpTo(Arguments is [var shot, ..] ? shot : CameraShot);
        _isLoaded = true;
        if (CameraShot == "guding" && Arguments.Length == 0)
            yield break;
        Super.PlayAnimal();
        stage.SetHeroIsShow(0, false);
        stage.SetCreatedRoleIsShow(0, true);
    }
}

/// <summary>The background of the character selection, with heroes on pillars.</summary>
public sealed class RoleSelectionScene : LoginBackgroundScene
{
    public override string Name => "character selection";

    protected override string CameraShot => "kaishi";
}
