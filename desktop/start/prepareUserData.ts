import { mkdirSync } from 'node:fs';
import { app, dialog } from 'electron';
import { setMainLocale, translateMain } from '../texts/mainLocale.ts';
import { DESKTOP_APP_CONFIG } from './appConfig.ts';

/** Makes the folder for the person's data. Without one nothing can be kept, so the application says so and ends. */
export function prepareUserData(folder: string) {
  try {
    mkdirSync(folder, { recursive: true });
  } catch (error) {
    console.error('There is no folder for the data:', error);
    // No page has told the person's language yet, so the system's has to do.
    setMainLocale(new Intl.DateTimeFormat().resolvedOptions().locale.split('-')[0]);
    dialog.showErrorBox(DESKTOP_APP_CONFIG.name, `${translateMain('start.noFolder')}\n\n${folder}`);
    process.exit(1);
  }
  app.setPath('userData', folder);
}
