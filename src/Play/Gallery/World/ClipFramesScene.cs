using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Frames of an animation clip side by side, with the player's field of view. Arguments: model, clip, number of frames, and
/// weapons with the bone that holds them: <c>--gallery "clip frames creatures/boar Attack01 8 sword@youshou"</c>.</summary>
public sealed class ClipFramesScene : TerrainScene
{
    private const float Gap = 1.9f;

    public override string Name => "clip frames";

    protected override string Terrain => "meadow";

    protected override void BuildContent()
    {
        var arguments = Arguments.Length > 1 ? Arguments : ["characters/man", "M_T_sanlian1", "8", "sword@youshou"];
        var model = arguments[0];
        var clip = arguments[1];
        var count = arguments.Length > 2 && int.TryParse(arguments[2], out var number) ? number : 8;
        FrameArea(count * Gap, 2.6f);
        for (var i = 0; i < count; i++)
        {
            var body = PlaceModel(model, clip, (i - (count - 1) / 2f) * Gap, 0, 150);
            if (body.GetComponent<ClipPlayer>()!.Current is not { } state)
                return;
            state.Time = state.Length * i / count;
            state.Speed = 0;
            foreach (var held in arguments.Skip(3))
                AttachWeapon(body, held);
        }
    }
}
