import type { Shell } from '#shell/kernel/shell.ts';
import type { RadioSession } from '../../catalogue/audioRecords.ts';
import type { Station } from '../parts/station.ts';

/** Without a broadcast a new one is planned. */
export const openBroadcastEditor = ({ dialogs }: Pick<Shell, 'dialogs'>, station: Station, broadcast?: RadioSession) =>
  void dialogs.open(async () => (await import('./BroadcastDialog.tsx')).BroadcastDialog, { station, broadcast });
