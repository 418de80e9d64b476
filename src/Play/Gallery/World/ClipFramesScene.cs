using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>A clip's moments side by side, as the player's camera sees them: <c>--gallery "strip creatures/boar Attack01"</c>.
/// Behind the clip may stand how many moments, and what the hands hold, such as <c>8 sword@youshou</c>.</summary>
public sealed class ClipFramesScene : TerrainScene
{
    private const float Gap = 1.9f;

    public override string Name => "strip";

    protected override string Terrain => "meadow";

    protected override void BuildContent()
    {
        var words = Arguments.Length > 1 ? Arguments : ["characters/man", "M_T_sanlian1", "8", "sword@youshou"];
        var model = words[0];
        var clip = words[1];
        var count = words.Length > 2 && int.TryParse(words[2], out var number) ? number : 8;
        FrameRow(count * Gap, 2.6f);
        for (var i = 0; i < count; i++)
        {
            var body = PlaceModel(model, clip, (i - (count - 1) / 2f) * Gap, 0, 150);
            if (body.GetComponent<ClipPlayer>()!.Current is not { } state)
                return;
            state.Time = state.Length * i / count;
            state.Speed = 0;
            foreach (var held in words.Skip(3))
                AttachWeapon(body, held);
        }
    }
}
