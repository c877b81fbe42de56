#:project ../engine
#:property PublishAot=false
using Engine;

// Fails for pictures that show next to nothing, as a program does that lost its content.
foreach (string file in args)
{
    if (Picture.Decode(File.ReadAllBytes(file)) is not { } picture) throw new InvalidDataException($"{file} is no picture");

    var colors = new HashSet<Color>();
    for (int x = 0; x < picture.Width; x += 5)
        for (int y = 0; y < picture.Height; y += 5) colors.Add(picture.GetPixel(x, y));
    Console.WriteLine($"{file}: {picture.Width} x {picture.Height}, {colors.Count} colours");
    if (colors.Count < 20) return 1;
}
return 0;
