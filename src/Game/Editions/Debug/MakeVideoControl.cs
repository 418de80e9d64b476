using System.Numerics;

namespace Dawnmere.Game;

public sealed class MakeVideoControl : FreeCamera
{
    public Camera? uiCamera, mainCamera, newCamera;
    public float Speed = 0.1f, RotatSpeed = 0.1f;

    protected override Camera? Interface => uiCamera.OrNull() ?? Global.UICamera;

    protected override Camera? Main => mainCamera.OrNull() ?? Global.MainCamera;

    protected override ref Camera? Free => ref newCamera;

    protected override ref float MoveSpeed => ref Speed;

    protected override ref float TurnSpeed => ref RotatSpeed;

    protected override int Occupation => Global.Data.roleData?.Occupation ?? 0;

    protected override int[][] Skills { get; } =
        [[105, 102, 107, 109, 120, 108, 105, 105], [207, 209, 203, 220, 209, 203, 207, 207], [308, 305, 306, 309, 301, 307, 308, 308]];

    protected override void MoveFreeCamera(Camera free) => free.Transform.Position -= Vector3.UnitY * Input.Wheel;
}
