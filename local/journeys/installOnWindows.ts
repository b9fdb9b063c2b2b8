import { cpSync, existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join, resolve } from 'node:path';
import { startHost } from '../shell/startHost.ts';

const publisher = 'A'.repeat(64);

/**
 * Knows that a game runs, and who signed a program by what is written in it, once there is a feed of updates. The first
 * such question gets no answer, as on a busy machine.
 */
const powerShell = `#!/bin/sh
case "$6" in
  *Get-AuthenticodeSignature*)
    until [ -e "$SystemRoot/feed" ]; do sleep 0.02; done
    if [ ! -e "$SystemRoot/asked" ]; then touch "$SystemRoot/asked"; exit 1; fi
    if [ "$ZUVAN_UPDATE_VERIFY_FILE" = '${process.execPath}' ] || grep -q 'by Corvela' "$ZUVAN_UPDATE_VERIFY_FILE"
    then echo ${publisher}; else echo ${'B'.repeat(64)}; fi ;;
  *) echo '{"processes":["cs2"]}' ;;
esac`;

/** Runs the application from a folder like the installer's, with the parts of Windows that it uses around it. */
export function installOnWindows(backend: string, feed: string) {
  const folder = mkdtempSync(join(tmpdir(), 'installed-'));
  const write = (path: string, content: string, mode = 0o644) => {
    mkdirSync(dirname(join(folder, path)), { recursive: true });
    writeFileSync(join(folder, path), content, { mode });
  };
  cpSync('dist', join(folder, 'dist'), { recursive: true });
  for (const name of ['assets', 'node_modules']) symlinkSync(resolve(name), join(folder, name));
  const build = { zuvanWindowsUpdateFeed: feed, zuvanWindowsUpdateSigner: publisher };
  write('package.json', JSON.stringify({ name: 'corvela', type: 'module', version: '2.4.0', ...build }));
  write('dist/zuvan-api-origin.json', JSON.stringify({ origin: backend }));
  write('app-update.yml', 'updaterCacheDirName: updates');
  write('elevate.exe', `#!/bin/sh\necho "$@" > '${folder}/started.txt'`, 0o755);
  write('windows/System32/WindowsPowerShell/v1.0/powershell.exe', powerShell, 0o755);

  const started = join(folder, 'started.txt');
  const host = startHost(join(folder, 'dist/desktop/main.js'), {
    unseen: true,
    packaged: true,
    platform: 'win32',
    environment: { SystemRoot: join(folder, 'windows'), LOCALAPPDATA: join(folder, 'local') },
  });
  return {
    ...host,
    /** Before this, the application doesn't look for updates. */
    openFeed: () => write('windows/feed', ''),
    downloads: join(folder, 'local/updates/pending'),
    /** The installer that was started, with its parameters. */
    startedInstaller: () => (existsSync(started) ? readFileSync(started, 'utf8').trim() : ''),
    async remove() {
      await host.stop();
      rmSync(folder, { recursive: true });
    },
  };
}
