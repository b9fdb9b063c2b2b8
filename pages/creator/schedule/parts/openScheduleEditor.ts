import type { Shell } from '#shell/kernel/shell.ts';
import type { BroadcasterScheduleItem } from '../../channel/scheduleItem.ts';

const loadEditor = async () => (await import('./ScheduleEditor.tsx')).ScheduleEditor;

/** Without an item another stream is planned. */
export const openScheduleEditor = (
  dialogs: Shell['dialogs'],
  onSaved: () => void,
  item?: BroadcasterScheduleItem,
): unknown => dialogs.open(loadEditor, { item, onSaved });
