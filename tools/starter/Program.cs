/*
 * Picks a job by the words that Options leaves and returns its exit code: 0 if all went well, 1 if
 * a checker found faults, 2 if the work could not be done.
 */
using System.Text;
using Starter;

Console.OutputEncoding = Encoding.UTF8;
try
{
    var given = new Options(args);
    // The patterns fix the number of words too, so one too many shows the usage.
    Job job = given.Words switch
    {
        ["dynamic"] => new DynamicJob(),
        ["particle"] => new ParticleJob(),
        ["pixel"] => new PixelJob(),
        ["scene"] => new SceneJob(),
        ["view", var scene, var name, var position, var rotation] => new ViewJob(scene, name, Options.ToVector(position), Options.ToVector(rotation)),
        ["overdraw", var asset] => new OverDrawJob(asset),
        ["pixelsum", var picture] => new PixelSumJob(picture),
        ["prepare"] => new PrepareJob(),
        _ => throw new CheckException(Options.Usage),
    };
    return job.Run(given);
}
catch (CheckException error)
{
    Console.Error.WriteLine(error.Message);
    return 2;
}
catch (Exception error) when (error is IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine(error.Message);
    return 2;
}
