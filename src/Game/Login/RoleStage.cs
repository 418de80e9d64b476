using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows a hero on the town's square, in the clothes and with the weapon that the list tells of. The pointer turns it.</summary>
public sealed class RoleStage : VoZadaRezavidiv
{
    private const int TownMap = 1;
    private const float DegreesPerPixel = 0.5f;

    private static readonly Vector3 Place = new(31.4f, 0, 18.4f), Eye = new(31, 0, 13.4f);
    private static RoleStage? _instance;

    private GSprite? _hero;
    private bool _isReady;
    private float _turn = 180, _pointer;

    public static RoleStage Instance => Sole.Of(ref _instance);

    /// <summary>Shows somebody in place of the last one; null shows nobody.</summary>
    public void Show(GSprite? hero)
    {
        _hero?.Destroy();
        (_hero, _turn) = (hero, 180);
        if (_isReady) Appear();
    }

    public static void Close()
    {
        if (!_instance.Exists())
            return;
        _instance._hero?.Destroy();
        Destroy(_instance.Host);
        _instance = null;
        Scenery.Clear();
    }

    protected override void OnStarted() => StartTask(Prepare());

    protected override void OnUpdate()
    {
        if (!_isReady || _hero?.CurrTrans is not { } place)
            return;
        if (Input.IsButtonHeld(0) && UIPointer.pressedObject == null) _turn -= (Input.PointerPosition.X - _pointer) * DegreesPerPixel;
        _pointer = Input.PointerPosition.X;
        _hero.Rotation = Angles.FromEuler(0, _turn, 0);
        place.Rotation = _hero.Rotation;
    }

    private IEnumerator Prepare()
    {
        yield return Scenery.Load(TownMap);
        if (Global.MainCamera is not { } camera)
            yield break;
        camera.FieldOfView = 32;
        camera.Transform.Position = Eye with { Y = Scenery.HeightAt(Eye.X, Eye.Z) + 1.75f };
        camera.Transform.LocalEulerAngles = new Vector3(3.5f, 4, 0);
        _isReady = true;
        Appear();
    }

    private void Appear()
    {
        if (_hero == null)
            return;
        _hero.Coordinate = new Point((int)(Place.X * 100), (int)(Place.Z * 100));
        _hero.Direction = 4;
        _hero.Start();
    }
}
