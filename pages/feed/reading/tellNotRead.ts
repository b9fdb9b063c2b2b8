import { systemText } from '#shell/notices/systemText.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';

/** For what somebody wanted to mark as read at home, and what is new there as before. */
export const tellNotRead = (retry: () => void): void =>
  pushToast(systemText('system.feedReadFailed'), 'error', undefined, {
    label: systemText('action.retry'),
    onSelect: retry,
  });
