namespace Dawnmere.Game;

/// <summary>Copies the object below this one to every part of the map whose name begins with <see cref="Parts"/>. So a scene file describes
/// a burning torch only once.</summary>
public sealed class CopyToMapParts : Behaviour
{
    public string Parts = "";

    protected override void OnStarted()
    {
        if (Transform.Parent is not { } scene || Transform.ChildCount == 0)
            return;
        var template = Transform.GetChild(0).Host;
        var offset = template.Transform.LocalPosition;
        foreach (var part in scene.Host.GetComponentsInChildren<MeshRenderer>(includeInactive: true))
        {
            if (!part.Name.StartsWith(Parts, StringComparison.Ordinal))
                continue;
            var instance = SceneObject.Instantiate(template);
            instance.Transform.SetParent(Transform, keepWorld: false);
            instance.Transform.Position = part.Transform.TransformPoint(offset);
            foreach (var light in instance.GetComponentsInChildren<Renderer>(includeInactive: true)) light.JoinBuilding(part);
        }
        EngineObject.Destroy(template);
    }
}
