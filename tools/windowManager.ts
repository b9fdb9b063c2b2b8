import { spawn } from 'node:child_process';

/** Under X, only a window manager can minimise, raise or focus a window; bare displays have none. */
export function startWindowManager(): { stop(): void } | undefined {
  const { WAYLAND_DISPLAY, XDG_CURRENT_DESKTOP } = process.env;
  if (process.platform !== 'linux' || WAYLAND_DISPLAY || XDG_CURRENT_DESKTOP) return undefined;
  // It ends by itself where another one runs.
  const manager = spawn('openbox', ['--config-file', `${import.meta.dirname}/openbox.xml`], { stdio: 'ignore' });
  manager.once('error', () => {
    console.log('If windows can be neither moved nor minimised, install a window manager ("apt-get install openbox").');
  });
  return { stop: () => manager.kill() };
}
