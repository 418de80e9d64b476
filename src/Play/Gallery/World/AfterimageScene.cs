using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Somebody who charges to and fro, and what he leaves in the air.</summary>
public sealed class AfterimageScene : LandScene
{
    private const float Round = 1.6f, Charge = 0.35f, Way = 5;

    private SceneObject _hero = null!;

    public override string Name => "afterimages";

    protected override string Land => "meadow";

    public override void Step()
    {
        var time = (float)(GameTime.Time % (Round * 2));
        var (isBack, done) = (time >= Round, Math.Min(1, time % Round / Charge));
        var x = Middle.X + Way * (isBack ? 0.5f - done : done - 0.5f);
        _hero.Transform.Position = new Vector3(x, Physics.GroundHeight(x, Middle.Z, out var ground) ? ground : Middle.Y, Middle.Z);
        _hero.Transform.LocalEulerAngles = new Vector3(0, isBack ? 270 : 90, 0);
        if (done < 1)
            FadeSilhouetteRenderManager.EnableLeaderRenderer(_hero.GetComponentInChildren<SkinnedMeshRenderer>()!, new Color(0.72f, 0.92f, 1, 0.7f), 5, 0.06f);
        else
            FadeSilhouetteRenderManager.DisableLeaderRenderer();
    }

    protected override void Fill()
    {
        LookAtRow(8, 4);
        _hero = Place("characters/man", "M_D_Run", 0, 0, 90);
    }
}
