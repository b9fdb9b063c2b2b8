import { useCallback } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { DirectCallRecord } from './directCallRecord.ts';

const outcomes = {
  declined: 'call.declined',
  canceled: 'call.canceled',
  busy: 'call.callBusy',
  failed: 'call.couldNotConnect',
} as const;

/** Whoever was called has missed it, also if the other gave up. */
export const isMissedBy = (userId: string, { status, createdBy }: DirectCallRecord): boolean =>
  createdBy !== userId && (status === 'missed' || status === 'canceled');

/** What became of a call, in a few words. */
export function useCallSummary() {
  const { userId } = useShell();
  const { t } = useTranslation('voice');
  const { t: tMessaging } = useTranslation('messaging');
  return useCallback(
    (call: DirectCallRecord): string => {
      const { callType, status } = call;
      const isVideo = callType === 'video';
      if (status === 'missed' || isMissedBy(userId, call)) {
        return tMessaging(isVideo ? 'preview.missedVideoCall' : 'preview.missedVoiceCall');
      }
      const kind = tMessaging(isVideo ? 'redesign.videoCall' : 'redesign.voiceCall');
      return `${kind} · ${t(status in outcomes ? outcomes[status as keyof typeof outcomes] : 'call.ended')}`;
    },
    [userId, t, tMessaging],
  );
}
