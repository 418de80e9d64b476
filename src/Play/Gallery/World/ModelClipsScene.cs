using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>A model in each of its animation clips, with the names of the clips. Outfits use the clips of the character that wears
/// them.</summary>
public abstract class ModelClipsScene(string name, string model, string clipModel, string weapons = "", float spacing = 2.5f) : TerrainScene
{
    private readonly List<(SceneObject Body, UILabel Label)> _shown = [];

    public override string Name => name;

    protected override string Terrain => "meadow";

    public override void Update()
    {
        foreach (var (body, label) in _shown)
        {
            var at = Camera.WorldToScreen(body.Transform.Position);
            var place = new Vector3(at.X - Screen.WindowWidth / 2f, at.Y - Screen.WindowHeight / 2f - 4, 0);
            label.Transform.LocalPosition = place * (720f / Screen.WindowHeight);
        }
    }

    protected override void BuildContent()
    {
        var clips = ReadModel(clipModel).Clips.Select(static clip => clip.Name)
            .OrderBy(static clip => clip, StringComparer.Ordinal).ToArray();
        var rows = clips.Length > 10 ? 3 : clips.Length > 4 ? 2 : 1;
        var columns = (clips.Length + rows - 1) / rows;
        PointCamera(28, 0, Math.Max(columns * 0.95f, rows * 1.2f + 0.8f) * spacing + rows * 0.6f);
        var labels = UIRoot.Create().Host;
        for (var i = 0; i < clips.Length; i++)
        {
            // The camera looks north, so later rows stand behind the earlier ones. All models face it.
            var inRow = Math.Min(columns, clips.Length - i / columns * columns);
            var x = (i % columns - (inRow - 1) / 2f) * spacing;
            var z = ((rows - 1) / 2f - i / columns) * spacing * 1.8f;
            var body = PlaceModel(model, clips[i], x, z, 165);
            foreach (var weapon in weapons.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                AttachWeapon(body, weapon);
            var label = new SceneObject(clips[i], labels).AddComponent(new UILabel
            {
                text = clips[i],
                pivot = UIPivot.Top,
                fontSize = 15,
                color = new Color(1, 0.97f, 0.88f),
                effectStyle = UITextEffect.Outline,
                effectColor = new Color(0, 0, 0, 0.6f),
                overflowMethod = UIOverflow.ResizeFreely,
            });
            _shown.Add((body, label));
        }
        Update();
    }
}

public sealed class ManScene() : ModelClipsScene("man", "characters/man", "characters/man", "sword@youshou shield@dun");

public sealed class ManPlateScene() : ModelClipsScene("man in plate", "characters/man_plate", "characters/man", "sword@youshou");

public sealed class ManLeatherScene() : ModelClipsScene("man in leather", "characters/man_leather", "characters/man", "dagger@youshou");

public sealed class WomanScene() : ModelClipsScene("woman", "characters/woman", "characters/woman", "bow@zuoshou");

public sealed class WomanRobeScene() : ModelClipsScene("woman in a robe", "characters/woman_robe", "characters/woman", "staff@youshou");

public sealed class WomanPlateScene()
    : ModelClipsScene("woman in plate", "characters/woman_plate", "characters/woman", "sword_4@youshou shield_2@dun");

public sealed class WomanShellScene() : ModelClipsScene("woman in shell", "characters/woman_shell", "characters/woman", "staff_4@youshou");

public sealed class ManShellScene() : ModelClipsScene("man in shell", "characters/man_shell", "characters/man", "bow_4@zuoshou");

public sealed class WomanLeatherScene()
    : ModelClipsScene("woman in leather", "characters/woman_leather", "characters/woman", "bow@zuoshou");

public sealed class SlimeScene() : ModelClipsScene("slime", "creatures/slime", "creatures/slime");

public sealed class BoarScene() : ModelClipsScene("boar", "creatures/boar", "creatures/boar");

public sealed class WolfScene() : ModelClipsScene("wolf", "creatures/wolf", "creatures/wolf");

public sealed class SpiderScene() : ModelClipsScene("spider", "creatures/spider", "creatures/spider", spacing: 2.8f);

public sealed class SkeletonScene() : ModelClipsScene("skeleton", "creatures/skeleton", "creatures/skeleton");

public sealed class GolemScene() : ModelClipsScene("golem", "creatures/golem", "creatures/golem", spacing: 3.8f);
