import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { AvatarStack } from '#ui/people/AvatarStack.tsx';
import { meetingStageModerationService } from '../../hosting/meetingStageModerationService.ts';
import type { MeetingParticipant } from '../../model/meetingSessionSnapshot.ts';
import { meetingSession } from '../../session/meetingSession.ts';

/** Those who listen, and their way to the stage. */
export function Audience({ people }: { people: readonly MeetingParticipant[] }) {
  const { t } = useTranslation('meetings');
  const own = people.find(({ isLocal }) => isLocal);
  const members = people.map(({ identity: userId, displayName, avatarUrl }) => ({ userId, displayName, avatarUrl }));
  return (
    <section className="meetings-audience" aria-label={t('stage.audience')}>
      <h2>
        {t('stage.audience')} <small>{people.length}</small>
      </h2>
      <AvatarStack members={members} max={12} size={32} />
      {own && <AskToSpeak participantId={own.id} />}
    </section>
  );
}

function AskToSpeak({ participantId }: { participantId: string }) {
  const { t } = useTranslation('meetings');
  const { isAsking, canAsk } = useShellValue(
    shell => shell.use(meetingSession),
    ({ hands, capabilities }) => ({
      isAsking: hands.some(hand => hand.participantId === participantId && hand.stageRequestStatus === 'requested'),
      canAsk: capabilities.canRaiseHand,
    }),
  );
  async function ask() {
    const { cancelRequest, requestToSpeak } = meetingStageModerationService;
    const answer = await (isAsking ? cancelRequest : requestToSpeak)(participantId);
    if (!answer.ok) pushFailure(answer.error);
  }
  return (
    <>
      <p>
        <strong>{t('stage.join')}</strong>
        {t(isAsking ? 'stage.waitingApproval' : 'stage.joinHint')}
      </p>
      <Button kind="soft" icon="hand" disabled={!isAsking && !canAsk} onClick={ask}>
        {t(isAsking ? 'stage.withdraw' : 'stage.askToSpeak')}
      </Button>
    </>
  );
}
