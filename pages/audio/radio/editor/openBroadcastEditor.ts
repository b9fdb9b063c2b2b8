import type { Shell } from '#shell/kernel/shell.ts';
import type { RadioSession } from '../../catalogue/audioRecords.ts';
import type { Station } from '../parts/station.ts';

const loadDialog = async () => (await import('./BroadcastDialog.tsx')).BroadcastDialog;

/** Without a broadcast a new one is planned. */
export const openBroadcastEditor = ({ dialogs }: Pick<Shell, 'dialogs'>, station: Station, broadcast?: RadioSession) =>
  void dialogs.open(loadDialog, { station, broadcast });
