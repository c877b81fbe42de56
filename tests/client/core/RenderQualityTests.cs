using Engine;
using EngineTests;
using VTPublic;

namespace ClientTests.Core;

/// <summary>With the tables that the game is packed with.</summary>
public class RenderQualityTests() : RunningClient(options => (options.Platform, options.PackagedFolder) = (PlatformKind.Android, PackagedContent.Folder))
{
    [Theory]
    [InlineData("Nobody N1", "Unheard 1", "None", 4000, 2)]
    [InlineData("Nobody N1", "Unheard 1", "None", 3000, 1)]
    [InlineData("Nobody N1", "Unheard 1", "None", 12000, 3)]
    [InlineData("Nobody N1", "Unheard 1", "Adreno (TM) 730", 3000, 3)]
    [InlineData("Xiaomi MI 9", "Qualcomm SM8550", "Adreno (TM) 740", 12000, 2)]
    public void Device_counts_before_its_chips_and_these_before_its_memory(string model, string processor, string graphics, int memory, int level)
    {
        Device.Facts = new Phone(model, processor, graphics, memory);
        Assert.Equal(level, RenderQuality.GetQuality());
    }

    sealed class Phone(string model, string processor, string graphics, int memory) : DeviceFacts
    {
        public override string Model => model;
        public override string Processor => processor;
        public override string Graphics => graphics;
        public override int MemoryMB => memory;
    }
}
