using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The string of a bow. It follows the hand that draws it, with an arrow, and springs back on release.</summary>
public sealed class FxBowString : Behaviour
{
    private const int Sides = 3;

    // In metres: half the length, the position behind the grip, and the radius.
    private const float HalfLength = 0.6f;
    private const float RestOffset = -0.15f;
    private const float Radius = 0.006f;

    public Material? material;
    public SceneObject? arrow;

    private readonly Mesh _mesh = new() { Name = "string", IsDynamic = true };
    private Transform? _hand;
    private Vector3 _nock;

    protected override void OnCreated()
    {
        for (var ring = 0; ring < 2; ring++)
            for (var i = 0; i < Sides; i++)
            {
                var a = ring * Sides + i;
                var b = ring * Sides + (i + 1) % Sides;
                _mesh.Triangles.AddRange([a, a + Sides, b, b, a + Sides, b + Sides]);
            }
        Host.AddComponent(new MeshRenderer { Mesh = _mesh, SharedMaterial = material });
        Draw(new Vector3(0, 0, RestOffset));
    }

    protected override void OnEnabled() => _hand = null;

    protected override void OnDestroyed() => DestroyNow(_mesh);

    protected override void OnLateUpdate()
    {
        if (!_hand.Exists())
            _hand = Transform.Parent?.Parent?.Find("youshou");
        var hand = _hand.Exists() ? Transform.InverseTransformPoint(_hand.Position) : default;
        // The hand pulls the string only if it is behind it and between its ends.
        var isPulled = hand.Z is < RestOffset and > -0.85f && MathF.Abs(hand.X) < 0.16f && MathF.Abs(hand.Y) < 0.3f;
        var nock = isPulled ? hand : new Vector3(0, 0, RestOffset);
        if (nock != _nock)
            Draw(nock);
        if (!arrow.Exists())
            return;
        arrow.SetActive(isPulled);
        if (!isPulled)
            return;
        arrow.Transform.Position = Transform.TransformPoint(nock with { Z = nock.Z + 0.5f });
        arrow.Transform.LookAt(Transform.TransformPoint(new Vector3(0, 0.03f, 1)));
    }

    private void Draw(Vector3 nock)
    {
        _nock = nock;
        _mesh.Positions.Clear();
        _mesh.Normals.Clear();
        foreach (var position in (ReadOnlySpan<Vector3>)[new Vector3(0, HalfLength, RestOffset), nock,
            new Vector3(0, -HalfLength, RestOffset)])
            for (var i = 0; i < Sides; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / Sides);
                _mesh.Positions.Add(position + new Vector3(sin, 0, cos) * Radius);
                _mesh.Normals.Add(new Vector3(sin, 0, cos));
            }
        _mesh.RecalculateBounds();
        _mesh.MarkChanged();
    }
}
