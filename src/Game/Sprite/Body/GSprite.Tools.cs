namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Tools for gathering. They are loaded at their first use, and then only shown and hidden.</remarks>
public partial class GSprite
{
    private readonly HeldProp _rod = new(30811002, 0), _hoe = new(20190002, 90), _spade = new(30811003, 90);

    public void ShowFishingPole() => Show(_rod);

    public void HideFishingPole() => _rod.Show(false);

    public void ReleaseFishingPole() => _rod.Release();

    public void ShowChuTouPole() => Show(_hoe);

    public void HideChuTouPole() => _hoe.Show(false);

    public void ReleaseChuTouPole() => _hoe.Release();

    public void ShowHYDPole() => Show(_spade);

    public void HideHYDPole() => _spade.Show(false);

    public void ReleaseHYDPole() => _spade.Release();

    private void Show(HeldProp tool)
    {
        if (!tool.Show(true) && BodyObject.Exists()) tool.Load(this);
    }

    private sealed class HeldProp(int goodsID, float turn)
    {
        private WeaponResLoader? _loader;

        private SceneObject? _model;

        // Whether the tool is needed now. The work may be over before the tool is loaded.
        private bool _isInUse;

        /// <summary>Shows or hides the tool. Returns false if it must be loaded first.</summary>
        public bool Show(bool on)
        {
            _isInUse = on;
            EngineUtils.SetActive(_model, on);
            return _model.Exists();
        }

        public void Load(GSprite owner)
        {
            _loader?.Stop();
            _loader = null;
            if (Global.GetFakeEquipGoodsData(goodsID, 0, 0) is not { } goods)
                return;
            var data = new WeaponLoadData { dataList = [goods], parent = owner.BodyObject, roleEquipData = [] };
            _loader = new WeaponResLoader(data, (_, tools) =>
            {
                if (tools is [{ } model]) PutInHand(owner, model, data.parent);
            });
        }

        private void PutInHand(GSprite owner, SceneObject model, SceneObject? body)
        {
            if (EngineUtils.FindGameObjectByName(body, "youshou") is not { } hand)
            {
                ManagedObject.RemoveObject(model);
                return;
            }
            _model = model;
            owner.AttachPart(model, hand, keepsTransform: true, scaled: true);
            if (turn != 0) model.Transform.LocalRotation *= Angles.FromEuler(0, turn, 0);
            model.SetActive(_isInUse);
        }

        public void Release()
        {
            _loader?.Stop();
            _loader = null;
            ReturnToPool(ref _model);
        }
    }
}
