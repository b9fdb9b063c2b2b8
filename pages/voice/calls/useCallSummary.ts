import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DirectCallRecord } from './directCallRecord.ts';

const outcomes = {
  declined: 'call.declined',
  canceled: 'call.canceled',
  busy: 'call.callBusy',
  failed: 'call.couldNotConnect',
} as const;

/** What became of a call, in a few words. */
export function useCallSummary() {
  const { t } = useTranslation('voice');
  const { t: tMessaging } = useTranslation('messaging');
  return ({ callType, status, groupCallId }: DirectCallRecord): string => {
    const isVideo = callType === 'video';
    if (status === 'missed') return tMessaging(isVideo ? 'preview.missedVideoCall' : 'preview.missedVoiceCall');
    const kind = tMessaging(isVideo ? 'redesign.videoCall' : 'redesign.voiceCall');
    if (groupCallId) return `${kind} · ${t('call.wentOn')}`;
    return `${kind} · ${t(status in outcomes ? outcomes[status as keyof typeof outcomes] : 'call.ended')}`;
  };
}
