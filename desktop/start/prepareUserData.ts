import { mkdirSync, mkdtempSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { app, dialog } from 'electron';
import { translateMain } from '../texts/mainLocale.ts';
import { DESKTOP_APP_CONFIG } from './appConfig.ts';

/** Makes the folder for the person's data. Without one nothing can be kept, so the application says so and ends. */
export function prepareUserData(folder: string) {
  try {
    mkdirSync(folder, { recursive: true });
  } catch (error) {
    endWithout(folder, error);
  }
  app.setPath('userData', folder);
}

/** To be asked when the application seems to run already: the platform says so too of a folder that is write-protected. */
export function requireWritable(folder: string) {
  try {
    rmSync(mkdtempSync(join(folder, 'start-')), { recursive: true, maxRetries: 3 });
  } catch (error) {
    endWithout(folder, error);
  }
}

function endWithout(folder: string, error: unknown): never {
  console.error('There is no folder for the data:', error);
  dialog.showErrorBox(DESKTOP_APP_CONFIG.name, `${translateMain('start.noFolder')}\n\n${folder}`);
  process.exit(1);
}
