/** What is known of a game's process, and the game's name. The first that fits wins. */
export const GAME_ALIASES: readonly (readonly [fragment: string, name: string])[] = [
  ['valorant-win64-shipping', 'Valorant'],
  ['valorant', 'Valorant'],
  ['leagueclientux', 'League of Legends'],
  ['league of legends', 'League of Legends'],
  ['cs2', 'Counter-Strike 2'],
  ['csgo', 'Counter-Strike'],
  ['r5apex', 'Apex Legends'],
  ['fortniteclient-win64-shipping', 'Fortnite'],
  ['fortnite', 'Fortnite'],
  ['rocketleague', 'Rocket League'],
  ['gta5', 'GTA V'],
  ['gtav', 'GTA V'],
  ['minecraft', 'Minecraft'],
  // Java itself, which hardly anybody runs with a window of its own for anything else.
  ['javaw', 'Minecraft'],
  ['overwatch', 'Overwatch'],
  ['destiny2', 'Destiny 2'],
  ['wowclassic', 'World of Warcraft'],
  ['wow', 'World of Warcraft'],
  ['dota2', 'Dota 2'],
  ['genshinimpact', 'Genshin Impact'],
  ['starrail', 'Honkai: Star Rail'],
  ['modernwarfare', 'Call of Duty'],
  ['cod', 'Call of Duty'],
  ['fc26', 'EA FC 26'],
  ['fc25', 'EA FC 25'],
  ['fifa', 'EA FC'],
  ['robloxplayerbeta', 'Roblox'],
  ['eldenring', 'Elden Ring'],
];

/** A game that only its window's title tells. */
const titles = [
  ['valorant', 'Valorant'],
  ['league of legends', 'League of Legends'],
  ['counter-strike', 'Counter-Strike 2'],
  ['fortnite', 'Fortnite'],
  ['minecraft', 'Minecraft'],
] as const;

/** The system, this application, and programs whose windows may well name a game. */
const IGNORED_PROCESS = new Set([
  'zuvan',
  'electron',
  'explorer',
  'searchhost',
  'shellexperiencehost',
  'applicationframehost',
  'systemsettings',
  'textinputhost',
  'lockapp',
  'dwm',
  'taskmgr',
  'cmd',
  'powershell',
  'windowsterminal',
  'code',
  'cursor',
  'chrome',
  'msedge',
  'firefox',
]);

/** Short fragments hide in many words, such as "cod" in "decoder", so they have to be one. A year may follow. */
const shortest = 5;

export function resolveGameName(processName: string, windowTitle = ''): string | null {
  const key = processName
    .replace(/\.exe$/i, '')
    .trim()
    .toLowerCase();
  if (!key || IGNORED_PROCESS.has(key)) return null;
  const words = key.split(/[^\p{L}\d]+/u);
  const fits = (fragment: string) =>
    fragment.length < shortest
      ? words.some(word => word.startsWith(fragment) && /^\d*$/.test(word.slice(fragment.length)))
      : key.includes(fragment);
  const title = windowTitle.toLowerCase();
  const found = GAME_ALIASES.find(([fragment]) => fits(fragment)) ?? titles.find(([part]) => title.includes(part));
  return found?.[1] ?? null;
}
