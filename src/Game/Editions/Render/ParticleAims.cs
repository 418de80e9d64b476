using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Multiplies the particle sizes of an effect by the scale of its topmost parent.</summary>
public sealed class ParticleSize : Behaviour
{
    public ParticleSystem[] ps = [];

    public void SetParticleSize()
    {
        foreach (var particles in ps)
            if (particles.Exists())
                particles.StartSize *= Transform.Root.LocalScale.X;
    }
}

/// <summary>Launches particles so that they land on a target: at 30 degrees, with a speed that depends on the distance.</summary>
public sealed class CalculateSpeed : Behaviour
{
    private const float Upwards = 30, Gravity = 9.8f;

    public SceneObject? target;

    public void Fire()
    {
        if (!target.Exists())
            return;
        var oldAngle = Transform.EulerAngles.X;
        Transform.LookAt(target.Transform.Position);
        OBDebug.Log($"orgAnglesX : {oldAngle + Transform.EulerAngles.X}");
        // Particles are emitted along the up axis.
        Transform.Rotate(new Vector3(90 - Upwards, 0, 0));
        if (GetComponent<ParticleSystem>() is not { } particles)
            return;
        var distance = Vector3.Distance(Transform.Position, target.Transform.Position);
        particles.StartSpeed = new Vector2((float)Math.Sqrt(distance * Gravity * particles.GravityModifier / Math.Sin(Math.PI / 3)));
        particles.Play();
    }
}
