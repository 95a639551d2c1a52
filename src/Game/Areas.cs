// Every area of the game, so that the global usings of this project hold while an area is still empty.
#pragma warning disable IDE0161, IDE0160
namespace QuietPieces.Game.Core { }
namespace QuietPieces.Game.Tables { }
namespace QuietPieces.Game.Analytics { }
namespace QuietPieces.Game.Downloads { }
namespace QuietPieces.Game.Images { }
namespace QuietPieces.Game.Ui { }
namespace QuietPieces.Game.Feedback { }
namespace QuietPieces.Game.Pictures { }
namespace QuietPieces.Game.Puzzle { }
namespace QuietPieces.Game.Play { }
namespace QuietPieces.Game.Props { }
namespace QuietPieces.Game.Ads { }
namespace QuietPieces.Game.Boot { }
namespace QuietPieces.Game.Home { }
namespace QuietPieces.Game.Gallery { }
namespace QuietPieces.Game.Finish { }
namespace QuietPieces.Game.Story { }
namespace QuietPieces.Game.Settings { }
namespace QuietPieces.Game.Workbench { }
