using System.Numerics;

namespace Dawnmere.Scripts.Quests;

/// <summary>The signs over villagers who have a quest to give or wait for one.</summary>
public sealed class QuestMarks : Behaviour
{
    private const float Height = 3.1f, Swing = 0.06f;
    private const double LookSpan = 0.5;

    /// <summary>What a sign looks like; copies of it stand over the villagers.</summary>
    public SceneObject Sign = null!;

    private readonly Dictionary<GSprite, UILabel> _signs = [];
    private double _nextLook;

    protected override void OnUpdate()
    {
        if (GameTime.Time < _nextLook)
            return;
        _nextLook = GameTime.Time + LookSpan;
        foreach (var gone in _signs.Keys.Where(static sprite => ObjectsManager.FindSprite(sprite.RoleID) != sprite).ToList()) Take(gone);
        foreach (var villager in ObjectsManager.SpriteList.Values.Where(static sprite => sprite.SpriteType == GSpriteTypes.NPC))
        {
            var (sign, isReady) = QuestBook.MarkOf(villager.ExtensionID);
            if (sign.Length == 0) Take(villager);
            else
            {
                if (!_signs.TryGetValue(villager, out var label)) _signs[villager] = label = UITools.AddChild(Host, Sign).GetComponent<UILabel>()!;
                (label.text, label.color) = (sign, isReady ? new Color(1, 0.76f, 0.26f) : new Color(0.66f, 0.7f, 0.7f));
            }
        }
    }

    protected override void OnLateUpdate()
    {
        if (!Global.MainCamera.Exists() || !Global.UICamera.Exists())
            return;
        foreach (var (villager, label) in _signs)
        {
            if (villager.CurrTrans is not { } place)
                continue;
            var at = Global.MainCamera.WorldToScreen(place.Position + Vector3.UnitY * (Height + MathF.Sin((float)GameTime.Time * 3) * Swing));
            label.Host.SetActive(at.Z > 0);
            label.Transform.Position = Global.UICamera.ScreenToWorld(new Vector3(at.X, at.Y, 0));
            label.Transform.LocalPosition = label.Transform.LocalPosition with { Z = 0 };
        }
    }

    private void Take(GSprite villager)
    {
        if (_signs.Remove(villager, out var label)) EngineObject.Destroy(label.OrNull()?.Host);
    }
}
