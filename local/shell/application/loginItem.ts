import type { LoginItemSettings, LoginItemSettingsOptions, Settings } from 'electron';

let item: { path: string; args: string[] } | undefined;

const describe = ({ path = process.execPath, args = [] }: LoginItemSettingsOptions) => ({ path, args });

/** Windows keeps a command, whose program ends at the first space unless it is quoted. */
const programOf = (path: string) => /^"([^"]+)"/.exec(path)?.[1] ?? path.split(' ')[0] ?? '';

/** As Windows does it: the item is found only by the program and arguments it was set with. */
export function getLoginItemSettings(options: LoginItemSettingsOptions = {}): LoginItemSettings {
  const { path, args } = describe(options);
  const found = item && programOf(item.path) === programOf(path) ? [item] : [];
  return {
    openAtLogin: item?.path === path && item.args.join('\0') === args.join('\0'),
    executableWillLaunchAtLogin: found.length > 0,
    wasOpenedAtLogin: false,
    status: found.length ? 'enabled' : 'not-registered',
    launchItems: found.map(each => ({
      name: '',
      scope: 'user',
      enabled: true,
      path: programOf(each.path),
      args: each.args,
    })),
  };
}

export function setLoginItemSettings({ openAtLogin = false, ...options }: Settings) {
  item = openAtLogin ? describe(options) : undefined;
}
