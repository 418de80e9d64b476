using System.Globalization;
using System.Numerics;
using System.Xml.Linq;

namespace Dawnmere.Engine;

/// <summary>Reads <c>&lt;Material shader="..." queue="3000" blend="add" keywords="A|B"&gt;</c> with <c>&lt;Value name="_Color" value="1,1,1,1"/&gt;</c>
/// and <c>&lt;Texture name="_MainTex" source="leaf.png" repeat="true"/&gt;</c> inside.</summary>
internal static class MaterialReader
{
    public static Material Read(byte[] file, string path, Bundle bundle)
    {
        var root = XDocument.Load(new MemoryStream(file)).Root!;
        var shader = (string?)root.Attribute("shader") ?? "";
        var material = new Material(Shader.Find(shader)) { Name = Path.GetFileNameWithoutExtension(path) };
        if (material.Shader == null)
            EngineLog.Error($"{path}: there is no shader \"{shader}\"");
        if ((int?)root.Attribute("queue") is { } queue)
            material.RenderQueue = queue;
        if ((string?)root.Attribute("blend") is { } way)
            if (Enum.TryParse<Blend>(way, ignoreCase: true, out var blend))
                material.SetBlend(blend);
            else
                EngineLog.Error($"{path}: pixels cannot be blended by \"{way}\", only by {string.Join(", ", Enum.GetNames<Blend>())}");
        foreach (var keyword in ((string?)root.Attribute("keywords") ?? "").Split('|', StringSplitOptions.RemoveEmptyEntries))
            material.SetKeyword(keyword, true);
        foreach (var value in root.Elements("Value"))
        {
            var parts = ((string?)value.Attribute("value") ?? "").Split(',');
            var numbers = new float[4];
            for (var i = 0; i < Math.Min(4, parts.Length); i++)
                numbers[i] = float.Parse(parts[i], CultureInfo.InvariantCulture);
            material.SetVector((string?)value.Attribute("name") ?? "", new Vector4(numbers));
        }
        foreach (var element in root.Elements("Texture"))
        {
            var source = (string?)element.Attribute("source") ?? "";
            var texture = bundle.Resolve(source, typeof(Texture2D)) as Texture2D;
            if (texture == null)
                EngineLog.Error($"{path}: picture \"{source}\" is not there");
            else if ((bool?)element.Attribute("repeat") == true)
                texture.Wrap = TextureWrap.Repeat;
            material.SetTexture((string?)element.Attribute("name") ?? "_MainTex", texture ?? Texture2D.Missing);
        }
        return material;
    }
}
