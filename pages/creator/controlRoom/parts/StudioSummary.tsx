import { useLoaded } from '#core/loading/useLoaded.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { endedBroadcast } from '#live/broadcast/endedBroadcast.ts';
import { EndedBroadcastBanner } from '#live/replays/EndedBroadcastBanner.tsx';
import { findLastStream } from '#live/shares/lastStream.ts';
import { liveNowText } from '#live/texts/liveNowText.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { CreatorGiftStreamSummary } from '../../gifts/CreatorGiftStreamSummary.tsx';
import { goLiveText } from '../../goLive/goLiveText.ts';
import type { StudioSession } from '../creatorStudioService.ts';
import { StreamResult } from '../StreamResult.tsx';

/** How the broadcast went. */
export function StudioSummary({ session }: { session: StudioSession }) {
  const { t: tNow } = liveNowText.useTexts();
  const { t: tLive } = useTranslation('live');
  const { navigation, use } = useShell();
  const isToDecide = useStoreValue(use(endedBroadcast)) === session.id;
  const summary = useLoaded(session.id, () => findLastStream());
  const found = summary.state === 'there' && summary.data?.sessionId === session.id ? summary.data : undefined;
  const counted = (Date.parse(session.endedAt ?? session.startedAt) - Date.parse(session.startedAt)) / 1000;
  return (
    <EmptyRoom scene="campfire" title={tLive('studio.ended')} text={session.title}>
      <div className="creator-studio-summary">
        {session.stopped && <WhyStopped {...session} stopped={session.stopped} />}
        {summary.state !== 'waiting' && <StreamResult durationSeconds={counted} {...found} />}
        {session.isOwner && <CreatorGiftStreamSummary sessionId={session.id} />}
        {isToDecide && <EndedBroadcastBanner />}
        <Button kind="primary" onClick={() => void navigation.open('live')}>
          {tNow('watch.back')}
        </Button>
      </div>
    </EmptyRoom>
  );
}

type WhyStoppedProps = Pick<StudioSession, 'communityName'> & { stopped: NonNullable<StudioSession['stopped']> };

function WhyStopped({ stopped: { reason, note }, communityName }: WhyStoppedProps) {
  const { t } = goLiveText.useTexts();
  return (
    <Notice tone="warning" icon="warning">
      <b>{t(`stopped.${reason}`, { community: communityName })}</b> {note}
    </Notice>
  );
}
