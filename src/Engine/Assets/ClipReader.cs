using System.Xml.Linq;

namespace Dawnmere.Engine;

/// <summary>Reads a clip that animates objects instead of bones: <c>&lt;Clip loop="false"&gt;&lt;Track object="Group" value="y"
/// curve="0,0|0.8,60"/&gt;&lt;/Clip&gt;</c>. It ends at the last key unless <c>length</c> is given.</summary>
internal static class ClipReader
{
    public static AnimationClip Read(byte[] file, string path)
    {
        var root = XDocument.Load(new MemoryStream(file)).Root!;
        ValueTrack[] tracks = [.. root.Elements("Track").Select(static element => new ValueTrack(
            (string?)element.Attribute("object") ?? "", (string?)element.Attribute("value") ?? "",
            TemplateValues.ReadCurve((string?)element.Attribute("curve") ?? "0,0")))];
        var length = (float?)root.Attribute("length") ?? tracks.Max(static track => track.Curve.Keys[^1].Time);
        return new AnimationClip(Path.GetFileNameWithoutExtension(path), length, (bool?)root.Attribute("loop") ?? false, [], tracks);
    }
}
