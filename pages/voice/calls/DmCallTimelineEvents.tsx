import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useRelation } from '#people/relations/relation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { Quiet } from '#ui/lists/Quiet.tsx';
import { writeDuration } from '#ui/media/writeDuration.ts';
import { callPerson } from './callPerson.ts';
import type { DirectCallRecord } from './directCallRecord.ts';
import { isMissedBy, useCallSummary } from './useCallSummary.ts';
import './DmCallTimelineEvents.css';

interface CallCardsProps {
  calls: readonly DirectCallRecord[] | undefined;
  /** Calls of a group stay, and one calls it from its head. */
  onRemove: ((call: DirectCallRecord) => void) | undefined;
}

/** Calls that are over, among the messages. */
export const DmCallTimelineEvents = ({ calls = [], onRemove }: CallCardsProps) =>
  calls.map(call => <DmCallTimelineEvent key={call.id} call={call} onRemove={onRemove} />);

function DmCallTimelineEvent({ call, onRemove }: Pick<CallCardsProps, 'onRemove'> & { call: DirectCallRecord }) {
  const { t, locale } = useTranslation('voice');
  const summarizeCall = useCallSummary();
  const { use, userId } = useShell();
  const { callType, createdBy, startedAt, durationSeconds, conversationId, reconnectCount = 0 } = call;
  const isOwn = createdBy === userId;
  const isVideo = callType === 'video';
  const other = call.participants.find(person => person.userId !== userId);
  const name = other?.displayName ?? '';
  const isMissed = isMissedBy(userId, call);
  const { isBlocked } = useRelation(other?.userId ?? '');
  const details = [
    durationSeconds > 0 && writeDuration(durationSeconds),
    call.hasSharedScreen && t('call.screenShared'),
    reconnectCount > 0 && joinLabel(t('call.reconnections'), String(reconnectCount), locale),
  ].filter(Boolean);
  return (
    <article className="voice-call-card ui-voiced" data-own={isOwn} data-missed={isMissed}>
      <Icon name={isVideo ? 'camera' : 'phone'} size={18} />
      <div>
        <strong>{summarizeCall(call)}</strong>
        <small>
          {t(isOwn ? 'call.youCalled' : 'call.calledYou', { name })}
          {' / '}
          <time dateTime={startedAt}>{dateTimeService.formatFullTimestamp(startedAt)}</time>
        </small>
        {details.length > 0 && <small>{details.join(' / ')}</small>}
      </div>
      {onRemove && (
        <Quiet shown={isMissed}>
          {other && !isBlocked && (
            <IconButton
              icon={isVideo ? 'camera' : 'phone'}
              size="s"
              label={t('call.callBackNamed', { name })}
              data-tooltip={t('call.callBack')}
              onClick={() => use(callPerson)(conversationId, other.userId, callType)}
            />
          )}
          <IconButton icon="close" size="s" label={t('call.removeHistory')} onClick={() => onRemove(call)} />
        </Quiet>
      )}
    </article>
  );
}
