import type { LoginItemSettings, LoginItemSettingsOptions, Settings } from 'electron';

let item: { path: string; args: string[] } | undefined;

const describe = ({ path = process.execPath, args = [] }: LoginItemSettingsOptions) => ({ path, args });

/** As Windows does it: the item is found only by the program and arguments it was set with. */
export function getLoginItemSettings(options: LoginItemSettingsOptions = {}): LoginItemSettings {
  const { path, args } = describe(options);
  const samePath = item?.path === path;
  return {
    openAtLogin: samePath && item?.args.join('\0') === args.join('\0'),
    executableWillLaunchAtLogin: samePath,
    wasOpenedAtLogin: false,
    status: samePath ? 'enabled' : 'not-registered',
    launchItems: [],
  };
}

export function setLoginItemSettings({ openAtLogin = false, ...options }: Settings) {
  item = openAtLogin ? describe(options) : undefined;
}
