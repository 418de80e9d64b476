using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Pets that walk on the map.</remarks>
public partial class GSprite
{
    private PetResLoader? _svPetLoader;

    public void LoadPetRoot() => CreateRoot(DefaultCenter, DefaultSize);

    public void LoadPetRes()
    {
        _svPetLoader?.Stop();
        _svPetLoader = new PetResLoader(new PetResLoadData { PetCode = ExtensionID, PetFashionCode = EquipmentBody, Scale = 1 },
            PetLoadComplete);
    }

    public void PetLoadComplete(PetResLoadData data, SceneObject? body)
    {
        if (body == null)
        {
            RetryLater(() =>
            {
                if (Visiblity && !BodyObject.Exists()) LoadPetRes();
            });
            return;
        }
        SetCreatureBody(body, data.Scale);
        PetAimStateController ??= new PetAnimationStateController(this);
        ShowPetAction();
    }

    /// <summary>Shows what the pet is doing, because its body was loaded or is visible again.</summary>
    private void ShowPetAction()
    {
        if (PetAimStateController is not { } pet)
            return;
        pet.LastAnimState = SpriteAnimState.None;
        ChangePetAction(Action);
    }
}
