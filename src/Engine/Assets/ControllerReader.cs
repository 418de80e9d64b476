using System.Xml.Linq;

namespace Dawnmere.Engine;

/// <summary>Reads a list of clips: <c>&lt;Controller&gt;&lt;Clip name="Stand" model="boar.glb" loop="true"/&gt;</c>. A <c>model</c>
/// attribute on the root element adds all clips of that model; those listed in <c>loops</c> loop.</summary>
internal static class ControllerReader
{
    public static AnimatorController Read(byte[] file, string path, Bundle bundle)
    {
        var root = XDocument.Load(new MemoryStream(file)).Root!;
        var clips = new List<AnimationClip>();
        var model = (string?)root.Attribute("model");
        var loops = ((string?)root.Attribute("loops") ?? "").Split('|');
        foreach (var element in root.Elements("Clip"))
        {
            var name = (string?)element.Attribute("name") ?? "";
            var source = (string?)element.Attribute("model") ?? model ?? "";
            var clip = Clips(source).FirstOrDefault(clip => clip.Name == ((string?)element.Attribute("source") ?? name));
            if (clip == null)
                EngineLog.Error($"{path}: {source} has no clip \"{name}\"");
            else
                clips.Add(clip.With((bool?)element.Attribute("loop") ?? false, name));
        }
        if (model != null)
            foreach (var clip in Clips(model))
                if (!clips.Exists(known => known.Name == clip.Name))
                    clips.Add(clip.With(loops.Contains(clip.Name), clip.Name));
        // The first clip plays at the start. The attribute "first" chooses it.
        var first = (string?)root.Attribute("first") ?? "";
        return new AnimatorController(Path.GetFileNameWithoutExtension(path),
            [.. clips.OrderBy(clip => clip.Name == first ? 0 : 1)]);

        IReadOnlyList<AnimationClip> Clips(string source)
        {
            if (bundle.Resolve(source, typeof(Model)) is Model found)
                return found.Clips;
            EngineLog.Error($"{path}: model \"{source}\" does not exist");
            return [];
        }
    }
}
