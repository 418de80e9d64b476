using System.Reflection;
using System.Xml;
using System.Xml.Linq;

namespace Dawnmere.Engine;

/// <summary>One reading of one template: first the tree and its components, then their fields, so that references may point anywhere.</summary>
internal sealed class TemplateReader(string path, Bundle? bundle)
{
    private readonly Dictionary<string, SceneObject> _byId = [];
    private readonly List<(Component Component, XElement Element)> _unfilled = [];

    public SceneObject Read(XElement root)
    {
        var thing = ReadObject(root, null);
        var values = new TemplateValues(path, bundle, _byId);
        foreach (var (component, element) in _unfilled)
            values.Fill(component, element);
        if (Template.Problems != null)
            ReportUnsetFields();
        return thing;
    }

    private SceneObject ReadObject(XElement element, SceneObject? parent)
    {
        var name = (string?)element.Attribute("name");
        var thing = parent == null || name == null ? null : parent.Transform.Find(name)?.Host;
        if (thing == null)
        {
            thing = CreateOrCopy(element, name);
            if (parent != null)
            {
                thing.Transform.SetParent(parent.Transform, keepWorld: false);
                // What is written inside an object stands on its layer; copies of models and templates bring their own.
                if (thing.Layer == Layers.Default)
                    thing.Layer = parent.Layer;
            }
        }
        foreach (var attribute in element.Attributes())
            SetAttribute(thing, attribute);
        foreach (var child in element.Elements())
            if (child.Name.LocalName == "Object")
                ReadObject(child, thing);
            else
                ReadComponent(child, thing);
        return thing;
    }

    /// <summary>A new object, or a copy of the model or template that the element names.</summary>
    private SceneObject CreateOrCopy(XElement element, string? name)
    {
        var source = (string?)element.Attribute("model") ?? (string?)element.Attribute("template");
        if (source == null)
            return new SceneObject(name ?? "Object", prototype: true);
        if (bundle?.Resolve(source, typeof(SceneObject)) is not SceneObject original)
        {
            Report(element, $"\"{source}\" is not there");
            return Model.CreatePlaceholder(name ?? source);
        }
        var copy = Cloner.CopyPrototype(original);
        copy.Name = name ?? original.Name;
        return copy;
    }

    private void SetAttribute(SceneObject thing, XAttribute attribute)
    {
        var text = attribute.Value;
        try
        {
            switch (attribute.Name.LocalName)
            {
                case "name" or "model" or "template":
                    break;
                case "id":
                    if (!_byId.TryAdd(text, thing))
                        Report(attribute, $"the id \"{text}\" stands twice");
                    break;
                case "position":
                    thing.Transform.LocalPosition = TemplateValues.ReadVector3(text);
                    break;
                case "rotation":
                    thing.Transform.LocalEulerAngles = TemplateValues.ReadVector3(text);
                    break;
                case "scale":
                    thing.Transform.LocalScale = text.Contains(',')
                        ? TemplateValues.ReadVector3(text)
                        : new System.Numerics.Vector3(TemplateValues.ReadFloat(text));
                    break;
                case "layer":
                    if (Layers.ByName(text) < 0)
                        Report(attribute, $"there is no layer \"{text}\"");
                    else
                        thing.Layer = Layers.ByName(text);
                    break;
                case "layers":
                    if (Layers.ByName(text) < 0)
                        Report(attribute, $"there is no layer \"{text}\"");
                    else
                        foreach (var below in thing.GetComponentsInChildren<Transform>(includeInactive: true))
                            below.Host.Layer = Layers.ByName(text);
                    break;
                case "tag":
                    thing.Tag = text;
                    break;
                case "active":
                    thing.SetActiveQuietly(bool.Parse(text));
                    break;
                default:
                    Report(attribute, $"an object has no \"{attribute.Name.LocalName}\"");
                    break;
            }
        }
        catch (FormatException)
        {
            Report(attribute, $"\"{text}\" does not fit \"{attribute.Name.LocalName}\"");
        }
    }

    private void ReadComponent(XElement element, SceneObject thing)
    {
        if (ComponentTypes.Find(element.Name.LocalName) is not { } type)
        {
            Report(element, $"there is no component \"{element.Name.LocalName}\"; it is left out");
            return;
        }
        var component = thing.Components.FirstOrDefault(known => known.GetType() == type && !_unfilled.Exists(fill => fill.Component == known)) ??
            thing.AddComponent(type);
        _unfilled.Add((component, element));
    }

    /// <summary>Objects and components that a class counts on, for its field is not declared with "?". Only the builder takes the time to ask.</summary>
    private void ReportUnsetFields()
    {
        var nullability = new NullabilityInfoContext();
        foreach (var (component, element) in _unfilled)
            foreach (var field in SerializedFields.Of(component.GetType()))
                if ((field.FieldType == typeof(SceneObject) || field.FieldType.IsSubclassOf(typeof(Component))) && field.GetValue(component) == null
                    && nullability.Create(field).WriteState == NullabilityState.NotNull)
                    Report(element, $"{component.GetType().Name}.{field.Name} is not set");
    }

    private void Report(XObject at, string what) => Template.Report(path, ((IXmlLineInfo)at).LineNumber, what);
}
