namespace ZaVidaRideva.GameEngine.Sprite;

public partial class GSprite
{
    /// <summary>Shows the model that the NPC has while a player gathers from it.</summary>
    public void LoadGatherNpcModel()
    {
        MonsterLoader?.Stop();
        MonsterLoader = new MonsterNPCResLoader(NpcLoaderData(GatheringModel(ConfigNPCs.GetNPCVOByID(ExtensionID))), (data, body) =>
        {
            IsGatherStateModel = true;
            OnNPCLoadCompleted(data, body);
        });
    }
}
