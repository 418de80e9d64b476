using System.Numerics;

namespace Dawnmere.Scripts.Windows;

/// <summary>A picture of the hero as he is dressed now. It turns when it is dragged.</summary>
public sealed class HeroFigure : Behaviour
{
    private const int PixelsPerUnit = 2;
    private const float DegreesPerPixel = 0.5f, Facing = 180;

    /// <summary>Far below the land, where nothing else is.</summary>
    private static readonly Vector3 Stage = new(0, -500, 0);

    public UITexture Picture = null!;

    private GSprite? _figure;
    private Camera? _eye;
    private float _turn = Facing;

    /// <summary>Shows what the hero wears.</summary>
    public void Dress()
    {
        var role = Global.Data.roleData!;
        List<int> wears = [.. (role.GoodsDataList ?? []).Where(static item => item.Using > 0).Select(static item => item.GoodsID)];
        if (_figure == null)
        {
            _figure = new GSprite { Name = "Figure", SpriteType = GSpriteTypes.Other, RoleID = role.RoleID, RoleSex = role.RoleSex, Occupation = role.Occupation, VLife = 1, Wears = wears };
            _figure.Start();
            // What is loaded later takes the layer over.
            EngineUtils.ReplaceLayerInChildren(_figure.The3DGameObject!, Layers.ByName("UIRole"));
        }
        else if (!_figure.Wears.SequenceEqual(wears))
        {
            _figure.Wears = wears;
            _figure.LoadRoleRes();
        }
    }

    protected override void OnCreated()
    {
        _eye = new SceneObject("Hero's portrait").AddComponent(new Camera
        {
            Target = new RenderTexture(Picture.width * PixelsPerUnit, Picture.height * PixelsPerUnit, 24),
            CullingMask = 1 << Layers.ByName("UIRole"),
            Clear = ClearMode.Color,
            Background = new Color(0.07f, 0.15f, 0.17f),
            FieldOfView = 24,
            Depth = -10,
        });
        _eye.Transform.Position = Stage + new Vector3(0, 1.25f, -5.4f);
        _eye.Transform.LocalEulerAngles = new Vector3(3, 0, 0);
        Picture.mainTexture = _eye.Target;
        UIEventListener.Get(Host).onDrag = (_, way) => _turn -= way.X * DegreesPerPixel;
    }

    protected override void OnUpdate()
    {
        if (_figure?.CurrTrans is not { } place)
            return;
        _figure.Rotation = Angles.FromEuler(0, _turn, 0);
        (place.Position, place.Rotation) = (Stage, _figure.Rotation);
    }

    protected override void OnDestroyed()
    {
        _figure?.Destroy();
        if (!_eye.Exists())
            return;
        Destroy(_eye.Target);
        Destroy(_eye.Host);
    }
}
