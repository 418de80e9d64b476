/*
 * Builds a material from an XML file. Read takes the shader, queue, blend mode and keywords from
 * the root's attributes, then the vectors and textures from its child elements. A value that fails
 * its check goes to Template.Report with its line, and reading carries on, so the caller still
 * gets a material when the shader or an image is missing.
 */
using System.Globalization;
using System.Numerics;
using System.Xml;
using System.Xml.Linq;

namespace Dawnmere.Engine;

/// <summary>Reads a material: <c>&lt;Material shader="..." queue="3000" blend="add" keywords="A|B"&gt;</c> with elements such as
/// <c>&lt;Value name="_Color" value="1,1,1,1"/&gt;</c> and <c>&lt;Texture name="_MainTex" source="leaf.png"
/// repeat="true"/&gt;</c>.</summary>
internal static class MaterialReader
{
    public static Material Read(byte[] file, string path, Bundle bundle)
    {
        var root = XDocument.Load(new MemoryStream(file), LoadOptions.SetLineInfo).Root!;
        var shader = (string?)root.Attribute("shader") ?? "";
        var material = new Material(Shader.Find(shader)) { Name = Path.GetFileNameWithoutExtension(path) };
        if (material.Shader == null)
            Report(root, $"the shader \"{shader}\" does not exist");
        if (root.Attribute("queue") is { } queue)
            if (int.TryParse(queue.Value, CultureInfo.InvariantCulture, out var place))
                material.RenderQueue = place;
            else
                Report(queue, $"queue: \"{queue.Value}\" is no whole number");
        // Enum.TryParse also accepts numbers, so IsDefined is needed to turn away one that has no
        // named mode.
        if ((string?)root.Attribute("blend") is { } blendName)
            if (Enum.TryParse<Blend>(blendName, ignoreCase: true, out var blend) && Enum.IsDefined(blend))
                material.SetBlend(blend);
            else
                Report(root, $"unknown blend mode \"{blendName}\", known are {string.Join(", ", Enum.GetNames<Blend>())}");
        foreach (var keyword in ((string?)root.Attribute("keywords") ?? "").Split('|', StringSplitOptions.RemoveEmptyEntries))
            material.SetKeyword(keyword, true);
        foreach (var value in root.Elements("Value"))
        {
            var parts = ((string?)value.Attribute("value") ?? "").Split(',');
            // A new array starts as four zeros and a failed parse also leaves zero, so "1,0.5"
            // gives (1, 0.5, 0, 0). Numbers after the fourth are ignored.
            var numbers = new float[4];
            for (var i = 0; i < Math.Min(4, parts.Length); i++)
                if (!float.TryParse(parts[i], CultureInfo.InvariantCulture, out numbers[i]))
                    Report(value, $"value: \"{parts[i]}\" is no number");
            material.SetVector((string?)value.Attribute("name") ?? "", new Vector4(numbers));
        }
        foreach (var element in root.Elements("Texture"))
        {
            var source = (string?)element.Attribute("source") ?? "";
            var texture = bundle.Resolve(source, typeof(Texture2D)) as Texture2D;
            // A missing image is reported but still assigned below as Texture2D.Missing, so the
            // slot is filled either way. An element without a name goes to "_MainTex".
            if (texture == null)
                Report(element, $"image \"{source}\" does not exist");
            else if ((bool?)element.Attribute("repeat") == true)
                texture.Wrap = TextureWrap.Repeat;
            material.SetTexture((string?)element.Attribute("name") ?? "_MainTex", texture ?? Texture2D.Missing);
        }
        return material;

        void Report(IXmlLineInfo at, string what) => Template.Report(path, at.LineNumber, what);
    }
}
