import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { type OwnCall, ownCall } from '../calls/ownCall.ts';
import { outgoingPlace } from '../ringing/outgoingPlace.ts';
import { useIsReturning } from '../rooms/useIsReturning.ts';
import { type ExpectedPerson, VoiceStageGrid } from './stage/VoiceStageGrid.tsx';
import './CallStage.css';

/** The people of a call, above what they write to each other. Those of a group stand in a row. */
export function CallStage() {
  const { t } = useTranslation('voice');
  const { t: tMessaging } = useTranslation('messaging');
  const { use } = useShell();
  const call = useStoreValue(use(ownCall));
  const isReturning = useIsReturning();
  return (
    <div
      className="voice-call-stage"
      data-group={call?.group !== undefined || undefined}
      {...(call?.other &&
        call.type === 'video' && {
          role: 'region',
          'aria-label': tMessaging('chat.videoPaneAria', { name: call.name }),
        })}
    >
      <VoiceStageGrid expected={call && listExpected(call)}>
        {call?.isAlone && (
          <>
            <p>{t('call.alone')}</p>
            <Button size="s" icon="phoneOff" onClick={use(ownCall).leave}>
              {t('panel.hangUp')}
            </Button>
          </>
        )}
      </VoiceStageGrid>
      {isReturning && (
        <Tag tone="warning" size="m" role="status">
          {t('panel.reconnecting')}
        </Tag>
      )}
      <div className="voice-call-outgoing" ref={use(outgoingPlace).set} />
    </div>
  );
}

function listExpected({ other, group }: OwnCall): readonly ExpectedPerson[] {
  if (!group) return other ? [other] : [];
  return group.memberPreview
    .filter(({ id }) => group.activeCall.ringing?.includes(id))
    .map(({ id, name }) => ({ userId: id, displayName: name, isRung: true }));
}
