import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { BrowserWindow, KeyboardInputEvent } from 'electron';
import { describeFault } from './probeRun.ts';
import type { WalkSteps } from './walkSteps.ts';

interface Picture {
  name: string;
  bytes?: number;
  limitation?: 'PACKAGED_SCREENSHOT_LIMITATION';
}

export type WalkRecorder = ReturnType<typeof createWalkRecorder>;

/** Takes the steps of a walk in the page and keeps what it answers, with pictures beside it. */
export function createWalkRecorder({ webContents }: BrowserWindow, readPageScript: () => string, folder: string) {
  const surfaces: Record<string, unknown> = {};
  const screenshots: Picture[] = [];
  const run = (expression: string): Promise<unknown> => webContents.executeJavaScript(expression, true);
  /** A step that fails is noted, and the walk goes on. */
  async function look(surface: string, expression: string): Promise<unknown> {
    try {
      surfaces[surface] = scrubDigits(await run(expression));
    } catch (error) {
      surfaces[surface] = { ok: false, code: 'PROBE_STEP_FAILED', detail: describeFault(error, 160) };
    }
    return surfaces[surface];
  }

  return {
    surfaces,
    screenshots,
    /** A page that has loaded anew knows none of the steps. */
    install: () => run(`${readPageScript()}; undefined`),
    look,
    see<Name extends keyof WalkSteps>(surface: string, step: Name, ...given: Parameters<WalkSteps[Name]>) {
      const words = given.map(value => JSON.stringify(value ?? null)).join(', ');
      return look(surface, `__pr124.${step}(${words})`);
    },
    async takePicture(name: string) {
      try {
        const picture = (await webContents.capturePage()).toPNG();
        writeFileSync(join(folder, `${name}.png`), picture);
        screenshots.push({ name, bytes: picture.length });
      } catch {
        screenshots.push({ name, limitation: 'PACKAGED_SCREENSHOT_LIMITATION' });
      }
    },
    pressKey(keyCode: string, ...modifiers: NonNullable<KeyboardInputEvent['modifiers']>) {
      for (const type of ['keyDown', 'keyUp'] as const) webContents.sendInputEvent({ type, keyCode, modifiers });
    },
    focusPage: () => webContents.focus(),
    /** Answers false when the page takes longer. */
    waitForLoad: (patience: number) =>
      new Promise<boolean>(done => {
        const loaded = () => end(true);
        const end = (hasLoaded: boolean) => {
          clearTimeout(timer);
          webContents.off('did-finish-load', loaded);
          done(hasLoaded);
        };
        const timer = setTimeout(end, patience, false);
        webContents.once('did-finish-load', loaded);
      }),
    reload: () => webContents.reload(),
    /** For what closes in its own time, as the next step would open something below it. */
    waitUntilGone: (selector: string) =>
      run(`new Promise(done => {
        const end = Date.now() + 5_000;
        const check = () =>
          document.querySelector(${JSON.stringify(selector)}) && Date.now() < end ? setTimeout(check, 50) : done();
        check();
      })`),
  };
}

/** What may be somebody's number is counted and not kept. */
export function scrubDigits(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(scrubDigits);
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(
    Object.entries(value).map(([name, member]) =>
      name === 'digits' && Array.isArray(member) ? ['digitCandidateCount', member.length] : [name, scrubDigits(member)],
    ),
  );
}
