/*
 * Checks the order and pace of a selection that runs over six entries and ends on a given one,
 * with the random source fixed so that the run repeats.
 */
using Engine;

namespace ClientTests;

public sealed class RouletteTests : RunningClient
{
    sealed class AlwaysTwo : Random
    {
        public override int Next(int maxValue) => 2;
    }

    [Fact]
    public void Marker_slows_down_to_its_target()
    {
        List<SceneObject> entries = [.. Enumerable.Range(0, 6).Select(i => new SceneObject($"{i}"))];
        var roulette = new SceneObject("Roulette").AddComponent<RandomSelectMap>();
        App.Random = new AlwaysTwo();
        roulette.Init(entries, new SceneObject("Marker"), 5);
        App.Random = Random.Shared;

        string lit = "";
        (roulette.OnHighLightEvent, roulette.OnEndEvent, roulette.m_isStart) = (entry => lit += entry.Name, () => lit += ".", true);
        Step(30);
        // The run starts at entry 3, wraps after 5 and stops on its second visit to 5: nine
        // highlights, matching the nine waits below.
        Assert.Equal("345012345.", lit);
        Assert.Equal([10, 10, 10, 10, 15, 20, 25, 30, 35], roulette.m_pieceList.Select(step => MathF.Round(step.waitTime * 1000)));
        Assert.Contains("Log: Play done!", Logged);
    }
}
