import { type BrowserWindow, dialog } from 'electron';
import { translateMain } from '../texts/mainLocale.ts';

export async function confirmRestart(window: BrowserWindow): Promise<boolean> {
  const { response } = await dialog.showMessageBox(window, {
    type: 'question',
    message: translateMain('update.confirmRestart'),
    buttons: [translateMain('update.cancelRestart'), translateMain('update.restart')],
    defaultId: 0,
    cancelId: 0,
    noLink: true,
  });
  return response === 1;
}
