import { communityStore } from '#communities/joined/communityStore.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Chip } from '#ui/choices/Chip.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { liveScreenShareService } from '../../shares/liveScreenShareService.ts';
import { liveNowText } from '../../texts/liveNowText.ts';
import { refreshStreams } from './refreshStreams.ts';

/** The communities whose streams the person doesn't want to see here, each to be brought back by a press. */
export function HiddenCommunities() {
  const { t } = liveNowText.useTexts();
  const shell = useShell();
  const hidden = useLoaded('hidden', liveScreenShareService.listHiddenLiveCommunities);
  if (hidden.state !== 'there' || !hidden.data.length) return null;

  async function bringBack(communityId: string) {
    const answer = await liveScreenShareService.unhideLiveCommunity(communityId);
    if (!answer.ok) return pushFailure(answer.error, 'unhideRefusal');
    hidden.update(ids => ids.filter(id => id !== communityId));
    refreshStreams(shell);
  }
  return (
    <Field label={t('filter.hidden')} hint={t('filter.hiddenHint')}>
      <div className="live-now-chips">
        {hidden.data.map(id => (
          <Chip key={id} pressed={false} onClick={() => void bringBack(id)}>
            {shell.use(communityStore).find(id)?.name ?? t('filter.unknownCommunity')}
          </Chip>
        ))}
      </div>
    </Field>
  );
}
