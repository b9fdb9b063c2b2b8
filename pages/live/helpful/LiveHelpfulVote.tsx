import { useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { Button } from '#ui/controls/Button.tsx';
import { liveNowText } from '../texts/liveNowText.ts';
import { helpfulLiveService } from './helpfulLiveService.ts';

/** Lets viewers of a stream that is over say that it helped them. */
export function LiveHelpfulVote({ broadcastId }: { broadcastId: string }) {
  const { t } = liveNowText.useTexts();
  const vote = useLoaded(broadcastId, () => helpfulLiveService.readVote(broadcastId));
  const [saving, setSaving] = useState<'busy' | 'failed'>();
  if (vote.state !== 'there' || vote.data === 'closed') return null;
  if (vote.data === 'voted') return <p role="status">{t('helpful.voted')}</p>;

  async function send() {
    setSaving('busy');
    const answer = await helpfulLiveService.vote(broadcastId);
    setSaving(answer.ok ? undefined : 'failed');
    if (answer.ok) vote.update(() => 'voted');
  }
  return (
    <>
      <Button icon="thumbsUp" busy={saving === 'busy'} onClick={() => void send()}>
        {t(saving === 'failed' ? 'error.retry' : 'helpful.vote')}
      </Button>
      {saving === 'failed' && <p role="status">{t('watch.actionFailed')}</p>}
    </>
  );
}
