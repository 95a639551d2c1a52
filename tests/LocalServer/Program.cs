/*
 * Runs the server as a console program, on a port that a single argument may name. The server
 * listens as soon as it is constructed, so requests are answered and printed on other threads
 * while this one hands typed lines to it and prints the replies. The loop ends with the input.
 */
using System.Globalization;
using QuietPieces.Engine;
using QuietPieces.Serving;

// Another port may be given, for a second server beside the first.
int port = args is [var own] ? int.Parse(own, CultureInfo.InvariantCulture) : 8713;
string archive = Path.Combine(Assets.Folder, "config", "RemoteCSV.zip");
var tables = new ServedTables(archive);
// Typed lines and requests go through these in this order, and the first that doesn't return null
// wins. The pictures get the same tables object, because offering a picture adds rows to it.
using var server = new LocalServer(port, tables, new ServedPictures(tables, Assets.Folder), new ServedTrial(), new ServedCollector(), new ServedSurveys(Assets.Folder));
server.Get<ServedCollector>().Collected += static told => Console.WriteLine($"  {told}");
server.Answered += static (asked, answer) => Console.WriteLine($"{asked.Method} {asked.Path}  {answer.Status}, {answer.Body.Length:N0} bytes");
Console.WriteLine($"""
    {server.Address}    ./play --data-dir .try --server {server.Address}
      sound_volume=0.2                                           changes a setting
      survey_question_url={server.Address}/surveys/         asks the shipped surveys; survey_image_url alike
      cms_language 100036 en=Tonight's pictures                  changes a cell: table, key, column
      break config_game                                          sends something else than the index says
      new 1011                                                   offers the shipped picture 1011 as one that no game has
      try csvname:config_game.csv@key:sound_volume@@value:0.2    changes it for new players only
      answer 500                                                 refuses what players do; answer 200 takes it again
    """);
while (Console.ReadLine() is { } line)
{
    if (line.Trim().Length > 0) Console.WriteLine(server.Take(line.Trim()));
}

// Without a terminal it serves until it is ended.
if (Console.IsInputRedirected) Thread.Sleep(Timeout.Infinite);
