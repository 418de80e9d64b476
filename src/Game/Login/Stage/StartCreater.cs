using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The turntable. An arrow key or a drag beside the front hero turns the next pillar to the front. A drag on the hero rotates him.
/// A click on a pillar is passed on to the listeners.</summary>
public sealed class StartCreater : Behaviour
{
    public const int MAX_CREATER = 6;
    public const float ROTATE_OFFSET = 60;

    /// <summary>In pixels.</summary>
    private const float DragThreshold = 5, DragDistance = 100;

    private const float TurnSeconds = 0.4f;
    private const float RadiansPerPixel = 0.01f;

    public delegate void ChangeIndex(int index);

    [NotSerialized] public Transform[] creaters = [];
    [NotSerialized] public Camera? Camera;

    /// <summary>How many pillars the player can select.</summary>
    [NotSerialized] public int RotationRange = MAX_CREATER;

    [NotSerialized] public bool IsEnable = true;

    private Quaternion _startRotation, _targetRotation;
    private Vector2 _pressPosition, _dragStart;
    private float _time, _seconds;
    private bool _isTurning, _isPressed, _isDragging;

    /// <summary>The hero that the player rotates or has rotated, and his rotation before that.</summary>
    private (Transform? Pillar, Quaternion Facing) _rotatedHero;
    private float? _lastSpinX;

    /// <summary>Raised when a pillar has reached the front.</summary>
    public event ChangeIndex? onChange;

    public event Action? OnDragStartHandle;

    public event Action<int, int>? OnDragEndHandle;

    public event Action<int, SceneObject>? OnClickHandle;

    /// <summary>The pillar in front, or the one that turns there.</summary>
    public int CenterIndex { get; private set; }

    public int CreateIndex => CenterIndex;

    /// <summary>Whether a click at the pointer does something. The front hero can only be rotated.</summary>
    public bool IsClickable
    {
        get
        {
            if (!IsEnable || FindPillarAt(Input.PointerPosition) is not { } pillar)
                return false;
            var index = Array.IndexOf(creaters, pillar);
            return index < RotationRange && (index != CenterIndex || !HasHero(pillar));
        }
    }

    public void Reset(int rotationRange)
    {
        foreach (var pillar in creaters)
            foreach (var animator in pillar.Host.GetComponentsInChildren<Animator>(includeInactive: true)) animator.Enabled = false;
        if (rotationRange != -1) RotationRange = rotationRange;
    }

    /// <summary>Turns a pillar to the front, and undoes the player's rotation of a hero. A new call replaces the last one, also during the
    /// turn.</summary>
    /// <param name="time">In seconds; 0 turns at once.</param>
    public void JumpTo(int index, float time)
    {
        if (_rotatedHero.Pillar.Exists() && (time <= 0 || Array.IndexOf(creaters, _rotatedHero.Pillar) != index))
        {
            _rotatedHero.Pillar.LocalRotation = _rotatedHero.Facing;
            // An arrow key ends the rotation with the mouse.
            if (_lastSpinX != null) _isPressed = false;
        }
        CenterIndex = index;
        _startRotation = Transform.LocalRotation;
        _targetRotation = Angles.FromEuler(0, index == 0 ? 0 : (MAX_CREATER - index) * ROTATE_OFFSET, 0);
        _time = 0;
        _seconds = time;
        _isTurning = true;
        if (time <= 0) UpdateRotation();
    }

    /// <summary>Turns a pillar to the front as if the player had dragged it, and notifies the listeners.</summary>
    public void TurnTo(int index)
    {
        var from = CenterIndex;
        if (index != from) JumpTo(index, TurnSeconds);
        OnDragEndHandle?.Invoke(from, index);
    }

    /// <summary>Turns the stage by one pillar. With six pillars the last one is followed by the first; with fewer the stage stops at both
    /// ends.</summary>
    public void TurnBy(int direction) =>
        TurnTo(RotationRange < MAX_CREATER
            ? Math.Clamp(CenterIndex + direction, 0, RotationRange - 1)
            : (CenterIndex + direction + RotationRange) % RotationRange);

    protected override void OnUpdate()
    {
        if (_isTurning)
        {
            _time += GameTime.Delta;
            UpdateRotation();
        }
        if (!IsEnable || Super.IsWaiting)
        {
            // The press began before the input was disabled, so its release must not count as a click.
            _isPressed = false;
            return;
        }
        ReadPointer();
        if (UITextInput.selection != null || UIManager.Instance.HasOpenQuestion)
            return;
        if (Input.ConsumePress(Key.Left)) TurnBy(-1);
        else if (Input.ConsumePress(Key.Right)) TurnBy(1);
    }

    private void UpdateRotation()
    {
        var progress = _seconds <= 0 ? 1 : Math.Min(1, _time / _seconds);
        Transform.LocalRotation = Quaternion.Slerp(_startRotation, _targetRotation, 1 - (1 - progress) * (1 - progress));
        if (progress < 1)
            return;
        _isTurning = false;
        onChange?.Invoke(CenterIndex);
    }

    private void ReadPointer()
    {
        // A press counts only if it begins on the scene, not on a button.
        if (Input.IsButtonDown(0))
        {
            _pressPosition = Input.PointerPosition;
            _isPressed = UIPointer.isOverScene;
            _isDragging = false;
            _lastSpinX = null;
        }
        if (!_isPressed)
            return;
        var movement = Input.PointerPosition - _pressPosition;
        var hasMoved = MathF.Abs(movement.X) > DragThreshold || MathF.Abs(movement.Y) > DragThreshold;
        // Checked before the release, because a fast drag can end before the next frame.
        if (hasMoved && !_isDragging && _lastSpinX == null && !TryStartSpin())
            OnDragStart(movement);
        if (_lastSpinX is { } last)
        {
            var angle = (last - Input.PointerPosition.X) * RadiansPerPixel;
            _rotatedHero.Pillar!.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, angle) * _rotatedHero.Pillar.Rotation;
            _lastSpinX = Input.PointerPosition.X;
        }
        if (!Input.IsButtonUp(0))
            return;
        _isPressed = false;
        if (_isDragging && movement.Length() >= UIPointer.MaxSlip) OnDragEnd();
        else if (_lastSpinX == null) OnClick();
    }

    /// <summary>Starts to rotate the front hero. Returns false if the press was not on him.</summary>
    private bool TryStartSpin()
    {
        if (FindPillarAt(_pressPosition) is not { } pillar || Array.IndexOf(creaters, pillar) != CenterIndex || !HasHero(pillar))
            return false;
        if (_rotatedHero.Pillar != pillar) _rotatedHero = (pillar, pillar.LocalRotation);
        _lastSpinX = _pressPosition.X;
        return true;
    }

    private static bool HasHero(Transform pillar) => pillar.Host.GetComponentInChildren<Animator>() != null;

    /// <summary>Returns null during a turn, because a click does not mean the pillars that pass by.</summary>
    private Transform? FindPillarAt(Vector2 point) =>
        !_isTurning && Camera.Exists() && Physics.Raycast(Camera.ScreenRay(point), Camera.Far, Layers.Everything, out var hit)
            && Array.IndexOf(creaters, hit.Object.Transform) >= 0 ? hit.Object.Transform : null;

    /// <summary>Starts a drag at the edge of the click tolerance instead of the current pointer position. On a slow machine a fast drag is
    /// nearly over when the next frame begins.</summary>
    public void OnDragStart(Vector2 delta)
    {
        var limit = new Vector2(DragThreshold + 1);
        _isDragging = true;
        _dragStart = _pressPosition + Vector2.Clamp(delta, -limit, limit);
        OnDragStartHandle?.Invoke();
    }

    /// <summary>A drag to the left turns to the next pillar.</summary>
    public void OnDragEnd() =>
        TurnBy((Input.PointerPosition.X - _dragStart.X) switch { < -DragDistance => 1, > DragDistance => -1, _ => 0 });

    public void OnClick()
    {
        if (UIPointer.isOverScene && FindPillarAt(Input.PointerPosition) is { } pillar)
            OnClickHandle?.Invoke(Array.IndexOf(creaters, pillar), pillar.Host);
    }
}
