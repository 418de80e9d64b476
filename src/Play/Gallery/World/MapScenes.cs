using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>A map as the player meets it: its own light and the camera that follows him, while he walks about a place.</summary>
public abstract class MapScene(int map, string name, float x, float z) : GalleryScene
{
    private const float Wide = 2, Round = 12;

    private SceneObject _hero = null!;

    public override string Name => name;

    public override void Build()
    {
        _hero = new SceneObject("nobody");
        _hero.AddComponent<Walker>().Begin(this);
    }

    public override void Step()
    {
        if (_hero.Tag != "Leader")
            return;
        var turn = (float)(GameTime.Time % Round / Round) * MathF.Tau;
        var (sin, cos) = MathF.SinCos(turn);
        var at = new Vector3(x + sin * Wide, 0, z + cos * Wide);
        _hero.Transform.Position = at with { Y = Scenery.HeightAt(at.X, at.Z) };
        _hero.Transform.LocalEulerAngles = new Vector3(0, turn * 180 / MathF.PI + 90, 0);
    }

    private void Arrive()
    {
        var model = Model.Read(File.ReadAllBytes(Source("models", "characters", "man.glb")), "man")!;
        _hero = SceneObject.Instantiate(model.Prototype);
        _hero.Tag = "Leader";
        var player = _hero.AddComponent(new ClipPlayer { Clips = [.. model.Clips] });
        player.Play("M_D_Walk");
        player.Current!.Wrap = ClipWrap.Loop;
        Step();
        Scenery.FollowLeader();
    }

    /// <summary>Lands come over several frames.</summary>
    private sealed class Walker : Behaviour
    {
        public void Begin(MapScene scene) => StartTask(Load(scene));

        private static System.Collections.IEnumerator Load(MapScene scene)
        {
            yield return Scenery.Load(scene.Map);
            scene.Arrive();
        }
    }

    private int Map => map;
}

public sealed class CaveMapScene() : MapScene(4, "map of the cave", 32, 20);
