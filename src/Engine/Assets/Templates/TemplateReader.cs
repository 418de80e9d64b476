/*
 * Turns the XML of one template into a tree of objects in two passes. ReadObject walks the
 * elements recursively, creates, copies or finds each object, and notes each component in
 * _unfilled with its element. Only then does Read let TemplateValues fill the fields, when the ids
 * in _byId are complete. The collections and the size count belong to a single template, so each
 * template needs its own reader. Most problems are reported and skipped, but exceeding the size
 * limit throws and ends the whole read.
 */
using System.Reflection;
using System.Xml;
using System.Xml.Linq;

namespace Dawnmere.Engine;

/// <summary>Reads one template: first all objects and components, then their fields, so that references may point anywhere.</summary>
internal sealed class TemplateReader(string path, Bundle? bundle)
{
    /// <summary>
    /// Filled by SetAttribute during the first pass and handed to TemplateValues, which looks up
    /// "#id" references in it.
    /// </summary>
    private readonly Dictionary<string, SceneObject> _byId = [];
    /// <summary>
    /// Kept in document order. ReadComponent also uses it to tell which components an element has
    /// already claimed.
    /// </summary>
    private readonly List<(Component Component, XElement Element)> _unfilled = [];

    /// <summary>How many objects and components the template has so far.</summary>
    private int _size;

    /// <exception cref="InvalidDataException">The template is too large.</exception>
    public SceneObject Read(XElement root)
    {
        // This must finish before any Fill, because a field may refer to an object that stands
        // further down in the file.
        var sceneObject = ReadObject(root, null);
        var values = new TemplateValues(path, bundle, _byId);
        foreach (var (component, element) in _unfilled)
            values.Fill(component, element);
        if (Template.Problems != null)
            ReportUnsetFields();
        return sceneObject;
    }

    private SceneObject ReadObject(XElement element, SceneObject? parent)
    {
        var name = (string?)element.Attribute("name");
        // The root and nested objects without a name are always made anew. If an object is found,
        // CreateOrCopy is not called, so a model or template attribute on that element has no
        // effect.
        var sceneObject = parent == null || name == null ? null : parent.Transform.Find(name)?.Host;
        if (sceneObject == null)
        {
            sceneObject = CreateOrCopy(element, name);
            if (parent != null)
            {
                sceneObject.Transform.SetParent(parent.Transform, keepWorld: false);
                // Nested objects take over the parent's layer, unless a model or template has set one.
                if (sceneObject.Layer == Layers.Default)
                    sceneObject.Layer = parent.Layer;
            }
        }
        // Attributes come after the inherited layer, so that an explicit one wins, and before the
        // children, so that new nested objects take over the final layer.
        foreach (var attribute in element.Attributes())
            TrySetAttribute(sceneObject, attribute);
        foreach (var child in element.Elements())
            if (child.Name.LocalName == "Object")
                ReadObject(child, sceneObject);
            else
                ReadComponent(child, sceneObject);
        return sceneObject;
    }

    /// <summary>Creates an object, or copies the model or template that the element names.</summary>
    private SceneObject CreateOrCopy(XElement element, string? name)
    {
        // If both attributes are present, model wins.
        var source = (string?)element.Attribute("model") ?? (string?)element.Attribute("template");
        AddSize(element, 1);
        if (source == null)
            return new SceneObject(name ?? "Object", prototype: true);
        // No bundle, no such asset and an asset of another type all end here. The placeholder lets
        // the nested elements still be read and checked.
        if (bundle?.Resolve(source, typeof(SceneObject)) is not SceneObject original)
        {
            Report(element, $"\"{source}\" does not exist");
            return Model.CreatePlaceholder(name ?? source);
        }
        // Added to the 1 above, so a copy with 30 components counts 31. Counting before the copy
        // is made keeps an oversized one from being created.
        AddSize(element, original.GetComponentsInChildren<Component>(includeInactive: true).Count);
        var copy = Cloner.CopyPrototype(original);
        copy.Name = name ?? original.Name;
        return copy;
    }

    /// <summary>Templates may include others, so a few lines could fill the memory.</summary>
    private void AddSize(XElement element, int size)
    {
        _size += size;
        // The limit itself is allowed: a total of 2000 passes and 2001 throws. The problem is
        // reported before the throw, so Template.Read only has to catch the exception and return
        // null.
        if (_size <= Template.MaxSize)
            return;
        Report(element, $"the template has more than {Template.MaxSize} objects and components");
        throw new InvalidDataException(path);
    }

    private void TrySetAttribute(SceneObject sceneObject, XAttribute attribute)
    {
        // Values are parsed before they are assigned, so after a bad number or bool the object
        // keeps its former value and the next attribute is still read.
        try
        {
            SetAttribute(sceneObject, attribute);
        }
        catch (FormatException)
        {
            Report(attribute, $"\"{attribute.Value}\" is no valid value for \"{attribute.Name.LocalName}\"");
        }
    }

    private void SetAttribute(SceneObject sceneObject, XAttribute attribute)
    {
        var text = attribute.Value;
        switch (attribute.Name.LocalName)
        {
            // ReadObject and CreateOrCopy have already used these. They are listed so that they do
            // not count as unknown.
            case "name" or "model" or "template":
                break;
            case "id":
                // The first object keeps the id, and references go to that one.
                if (!_byId.TryAdd(text, sceneObject))
                    Report(attribute, $"the id \"{text}\" is used twice");
                break;
            case "position":
                sceneObject.Transform.LocalPosition = TemplateValues.ReadVector3(text);
                break;
            case "rotation":
                sceneObject.Transform.LocalEulerAngles = TemplateValues.ReadVector3(text);
                break;
            case "scale":
                // A single number scales all axes alike: "2" gives (2, 2, 2).
                sceneObject.Transform.LocalScale = text.Contains(',')
                    ? TemplateValues.ReadVector3(text)
                    : new System.Numerics.Vector3(TemplateValues.ReadFloat(text));
                break;
            case "layer" or "layers":
                SetLayer(sceneObject, attribute, withChildren: attribute.Name.LocalName == "layers");
                break;
            case "tag":
                sceneObject.Tag = text;
                break;
            case "active":
                sceneObject.SetActiveQuietly(bool.Parse(text));
                break;
            default:
                Report(attribute, $"an object has no \"{attribute.Name.LocalName}\"");
                break;
        }
    }

    /// <summary>
    /// With children, it reaches only objects that exist by now, such as those of a copied model.
    /// Nested elements are read later and get the layer by inheritance in ReadObject.
    /// </summary>
    private void SetLayer(SceneObject sceneObject, XAttribute attribute, bool withChildren)
    {
        var layer = Layers.ByName(attribute.Value);
        if (layer < 0)
            Report(attribute, $"there is no layer \"{attribute.Value}\"");
        else if (!withChildren)
            sceneObject.Layer = layer;
        else
            foreach (var transform in sceneObject.GetComponentsInChildren<Transform>(includeInactive: true))
                transform.Host.Layer = layer;
    }

    private void ReadComponent(XElement element, SceneObject sceneObject)
    {
        // The element is skipped with all its content and does not count towards the size.
        if (ComponentTypes.Find(element.Name.LocalName) is not { } type)
        {
            Report(element, $"there is no component \"{element.Name.LocalName}\"; it is left out");
            return;
        }
        AddSize(element, 1);
        // Reuses a component of exactly this class that no element has claimed yet. If a copy has
        // one and the template lists two, the first element changes the existing one and the
        // second adds another. That works only because each claim is recorded below before the
        // next element is read.
        var component = sceneObject.Components
            .FirstOrDefault(known => known.GetType() == type && !_unfilled.Exists(fill => fill.Component == known)) ??
            sceneObject.AddComponent(type);
        _unfilled.Add((component, element));
    }

    /// <summary>Reports object and component fields that are not declared as nullable and not set. Only for <see cref="Template.Check"/>,
    /// because it is slow.</summary>
    private void ReportUnsetFields()
    {
        var nullability = new NullabilityInfoContext();
        // Runs after the fields are filled and covers only components that have an element in this
        // template, so those that merely came along with a copy are not checked.
        foreach (var (component, element) in _unfilled)
            foreach (var field in SerializedFields.Of(component.GetType()))
                if ((field.FieldType == typeof(SceneObject) || field.FieldType.IsSubclassOf(typeof(Component)))
                    && field.GetValue(component) == null
                    && nullability.Create(field).WriteState == NullabilityState.NotNull)
                    Report(element, $"{component.GetType().Name}.{field.Name} is not set");
    }

    private void Report(XObject at, string what) => Template.Report(path, ((IXmlLineInfo)at).LineNumber, what);
}
