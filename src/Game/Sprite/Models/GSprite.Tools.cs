namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>The tools it works with. Each is loaded at first use and then only shown and hidden.</remarks>
public partial class GSprite
{
    private readonly Tool _rod = new(30811002, 0), _hoe = new(20190002, 90), _spade = new(30811003, 90);

    public void ShowFishingPole() => Show(_rod);

    public void HideFishingPole() => EngineUtils.SetActive(_rod.Model.OrNull(), false);

    public void ReleaseFishingPole() => _rod.Release();

    public void ShowChuTouPole() => Show(_hoe);

    public void HideChuTouPole() => EngineUtils.SetActive(_hoe.Model.OrNull(), false);

    public void ReleaseChuTouPole() => _hoe.Release();

    public void ShowHYDPole() => Show(_spade);

    public void HideHYDPole() => EngineUtils.SetActive(_spade.Model.OrNull(), false);

    public void ReleaseHYDPole() => _spade.Release();

    private void Show(Tool tool)
    {
        if (tool.Model.Exists()) tool.Model.SetActive(true);
        else if (BodyObject.Exists()) tool.Load(this);
    }

    private sealed class Tool(int goodsID, float turn)
    {
        private WeaponResLoader? _loader;

        public SceneObject? Model;

        public void Load(GSprite owner)
        {
            _loader?.Stop();
            _loader = Global.GetFakeEquipGoodsData(goodsID, 0, 0) is not { } goods ? null
                : new WeaponResLoader(new WeaponLoadData { dataList = [goods], parent = owner.BodyObject, roleEquipData = [] }, (data, tools) =>
                {
                    if (tools is not [{ } model])
                        return;
                    if (EngineUtils.FindGameObjectByName(data.parent, "youshou") is not { } hand)
                    {
                        ManagedObject.RemoveObject(model);
                        return;
                    }
                    Model = model;
                    owner.Hang(model, hand, asMade: true, scaled: true);
                    if (turn != 0) model.Transform.LocalRotation *= Angles.FromEuler(0, turn, 0);
                });
        }

        public void Release()
        {
            _loader?.Stop();
            _loader = null;
            GiveBack(ref Model);
        }
    }
}
