using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Pets, who walk the map like their masters.</remarks>
public partial class GSprite
{
    private PetResLoader? _svPetLoader;

    public void LoadPetRoot() => CreateRoot(DefaultCenter, DefaultSize);

    public void LoadPetRes()
    {
        _svPetLoader?.Stop();
        _svPetLoader = new PetResLoader(new PetResLoadData { PetCode = ExtensionID, PetFashionCode = EquipmentBody, Scale = 1 }, PetLoadComplete);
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

    /// <summary>Its body has come, or is seen again: the pet may be on its way already.</summary>
    private void ShowPetAction()
    {
        if (PetAimStateController is not { } pet)
            return;
        pet.LastAnimState = SpriteAnimState.None;
        ChangePetAction(Action);
    }
}
