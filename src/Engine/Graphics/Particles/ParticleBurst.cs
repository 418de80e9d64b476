namespace Dawnmere.Engine;

/// <summary>Particles emitted at once, `Time` seconds after the start of each cycle.</summary>
[SerializableRecord]
public sealed class ParticleBurst
{
    public float Time;
    public int Count = 10;
}

/// <summary>Where particles start and in which direction: in a box upwards, in a sphere outwards, or in a cone that opens
/// upwards.</summary>
public enum ParticleShape { Box, Sphere, Cone }

/// <summary>Particles face the camera, are stretched along their movement, or lie flat on the ground.</summary>
public enum ParticleFacing { Camera, Stretched, Ground }
