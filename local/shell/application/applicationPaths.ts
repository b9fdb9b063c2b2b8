import { existsSync } from 'node:fs';
import { homedir, tmpdir } from 'node:os';
import { isAbsolute, join, resolve } from 'node:path';

const chosen = new Map<string, string>();

const folderSwitch = process.argv.find(argument => argument.startsWith('--user-data-dir='));
if (folderSwitch) chosen.set('userData', resolve(folderSwitch.slice('--user-data-dir='.length)));

/** Like Electron, a default folder follows the application's current name. */
export function getPath(name: string, applicationName: string): string {
  const of = (other: string) => getPath(other, applicationName);
  const defaults: Record<string, () => string> = {
    home: homedir,
    appData: () => process.env.XDG_CONFIG_HOME ?? join(homedir(), '.config'),
    userData: () => join(of('appData'), applicationName),
    sessionData: () => of('userData'),
    logs: () => join(of('userData'), 'logs'),
    temp: tmpdir,
    exe: () => process.execPath,
    desktop: () => join(homedir(), 'Desktop'),
    documents: () => join(homedir(), 'Documents'),
    downloads: () => join(homedir(), 'Downloads'),
    pictures: () => join(homedir(), 'Pictures'),
  };
  const path = chosen.get(name) ?? defaults[name]?.();
  if (!path) throw new Error(`Failed to get '${name}' path`);
  return path;
}

export function setPath(name: string, path: string) {
  if (!isAbsolute(path)) throw new Error('Path must be absolute');
  if (!existsSync(path)) throw new Error(`Failed to set path: '${path}' doesn't exist`);
  chosen.set(name, path);
}
