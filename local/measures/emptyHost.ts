/*
 * Opens one 1440 by 900 window showing a one-word inline page.
 */
import { app, BrowserWindow } from 'electron';

void app.whenReady().then(() => new BrowserWindow({ width: 1440, height: 900 }).loadURL('data:text/html,Hello'));
