/*
 * Turns the living particles of a system into instances of one shared quad. WorldBounds gives the
 * space they cover, AddTo queues the quad once, and WriteInstances fills the instance rows from
 * each particle's current state. Nothing is simulated here: ageing and movement happen in the
 * system's update.
 */
using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Draws all particles of the <see cref="ParticleSystem"/> on the same object with a single call.</summary>
public sealed class ParticleRenderer : Renderer
{
    private static readonly Mesh Quad = new Mesh { Name = "particle" }.SetQuad(new Vector3(-0.5f, -0.5f, 0), Vector3.UnitX, Vector3.UnitY);

    private ParticleSystem? _system;

    public override Bounds WorldBounds
    {
        get
        {
            if (System is not { Count: > 0 } system || system.ParticleBounds.IsEmpty)
                return Bounds.Empty;
            var reach = system.IsLocal ? system.ParticleBounds.Transform(Transform.ToWorld) : system.ParticleBounds;
            // The system's bounds hold only particle centres, so they grow by the largest start
            // size plus the stretch at the largest start speed.
            var margin = new Vector3((system.StartSize.Y + system.StartSpeed.Y * system.Stretch) * Transform.WorldScale.X);
            return new Bounds(reach.Min - margin, reach.Max + margin);
        }
    }

    private ParticleSystem? System => _system ??= GetComponent<ParticleSystem>();

    internal override void AddTo(DrawList list, Material? replacement, float distance)
    {
        if ((replacement ?? SharedMaterial) is { IsDestroyed: false } material)
            list.Add(this, Quad, 0, material, distance);
    }

    /// <summary>
    /// Needs a ParticleSystem on the same object. Returns the number of instances written, one per
    /// living particle.
    /// </summary>
    internal override int WriteInstances(StreamBuffer instances, StreamBuffer bones)
    {
        var system = System!;
        var living = system.Particles;
        var rows = instances.Add(living.Length * DrawList.InstanceRows);
        ref readonly var toWorld = ref Transform.ToWorld;
        // World-space particles had the object's scale applied when emitted, so only local ones
        // are scaled here.
        var scale = system.IsLocal ? Transform.WorldScale.X : 1;
        var tiles = system.Columns * system.Rows;
        for (var i = 0; i < living.Length; i++)
        {
            ref readonly var particle = ref living[i];
            var t = particle.Age / particle.Life;
            var position = particle.Position;
            var velocity = particle.Velocity;
            if (system.IsLocal)
                (position, velocity) = (Vector3.Transform(position, toWorld), Vector3.TransformNormal(velocity, toWorld));
            var size = particle.Size * scale * (system.SizeOverLife?.Evaluate(t) ?? 1);
            // A resting particle is not stretched, because normalizing a zero velocity would give
            // NaN.
            var stretched = system.Facing == ParticleFacing.Stretched && velocity != default;
            var along = stretched ? velocity * system.Stretch + Vector3.Normalize(velocity) * size
                : new Vector3(system.Facing == ParticleFacing.Ground ? 1 : 0, 0, 0);
            // With 4 tiles and 2 cycles, t = 0.6 gives (int)4.8 % 4 = 0, the first frame of the
            // second run.
            var tile = system.Cycles > 0 ? (int)(t * system.Cycles * tiles) % tiles : particle.Tile;
            var row = rows[(i * DrawList.InstanceRows)..];
            row[0] = new Vector4(position, size);
            row[1] = new Vector4(along, particle.Turn);
            row[2] = ColorAt(system, t).ToVector4();
            row[3] = new Vector4(stretched ? -3 : -2, tile, system.Columns, system.Rows);
        }
        return living.Length;
    }

    private static Color ColorAt(ParticleSystem system, float t)
    {
        var colors = system.Colors;
        if (colors.Count == 0)
            return Color.White;
        var at = t * (colors.Count - 1);
        // With three colours, t = 0.75 gives at = 1.5, halfway between the second and third. The
        // Math.Min calls keep a single colour, or t = 1, inside the list.
        var first = Math.Min((int)at, colors.Count - 1);
        var color = Color.Lerp(colors[first], colors[Math.Min(first + 1, colors.Count - 1)], at - first);
        return system.AlphaOverLife is { } alpha ? color.WithAlpha(color.A * alpha.Evaluate(t)) : color;
    }
}
