/*
 * Keeps at most one model display under its own object and loads a medal or light model into it.
 * Both show methods provide a display, place it only if FolderName is empty, and leave the loading
 * to Show. FolderName must be set before they are called, since it decides both the placement and
 * the bundle.
 */
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows a medal, or the light around one, in a display that it makes for itself.</summary>
public sealed class AdendaModalHelper : Behaviour
{
    private static readonly Vector3 MedalSize = new(600), LightSize = new(270);

    private Modal3DShow? medalModal;

    /// <summary>Where the models lie, when not in the usual folders.</summary>
    public string FolderName = "";

    [NotBound] public DPSelectedItemEventHandler? slideEventHandler;

    /// <param name="faces">1: it is placed as medals are seen in lists.</param>
    public void ShowMedalModalByID(int id, float scale, bool anew, int faces)
    {
        // Without anew, an existing display is reused and keeps its position unless it is placed
        // again below.
        if (anew) Destroy3DModal();
        if (!medalModal.Exists()) medalModal = MakeDisplay();
        if (faces == 1 && FolderName.Length == 0) medalModal?.Transform.SetLocal(new Vector3(36, 0, 0), Angles.FromEuler(0, 180, 0), MedalSize);
        Show(Global.GetModelResNameByID(id), "Equip", scale, null);
    }

    public void ShowMedalEffectModalByID(int id, float scale)
    {
        // Starts afresh on each call, so a medal shown by this helper disappears.
        Destroy3DModal();
        medalModal = MakeDisplay();
        if (FolderName.Length == 0) medalModal?.Transform.SetLocal(new Vector3(40, 0, 0), Quaternion.Identity, LightSize);
        Show(Global.GetModelEffectResNameByID(id), "Decoration", scale, slideEventHandler);
    }

    public void Destroy3DModal()
    {
        Destroy(medalModal.OrNull()?.Host);
        // Cleared at once, so that the next call makes a new display.
        medalModal = null;
    }

    private Modal3DShow? MakeDisplay()
    {
        if (EngineUtils.NEW<Modal3DShow>("Modal3DShow", false) is not { } display)
            return null;
        EngineUtils.AddChild(Host, display.Host, takeOldTransform: false);
        return display;
    }

    private void Show(string name, string folder, float scale, DPSelectedItemEventHandler? back)
    {
        // An empty name loads nothing, and neither does a display that could not be made.
        if (name.Length > 0 && medalModal.Exists())
            UIHelper.LoadModelResource(medalModal, QdResourceManager.GetBundleID(FolderName.Length > 0 ? FolderName : folder, name), scale, name, useOldTransform: FolderName.Length > 0, back);
    }
}
