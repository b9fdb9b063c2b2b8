import { CommunityMark } from '#communities/branding/CommunityArt.tsx';
import { communityStore } from '#communities/joined/communityStore.ts';
import { openCommunity } from '#communities/opening/openCommunity.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { liveNowText } from '../../texts/liveNowText.ts';
import { listStages } from './listStages.ts';

/** Says how one goes live, and leads to where that is. */
export function GoLiveDialog({ onClose }: { onClose(): void }) {
  const { t } = liveNowText.useTexts();
  const { t: tLive } = useTranslation('live');
  const shell = useShell();
  const communities = useStoreValue(shell.use(communityStore));
  return (
    <Dialog open title={tLive('studioNav.broadcast')} description={t('account.hint')} size="s" onClose={onClose}>
      {listStages(shell.userId, communities).map(({ community, channel }) => (
        <ListRow
          key={channel.id}
          start={<CommunityMark community={community} size={34} />}
          title={channel.name}
          detail={community.name}
          onClick={() => {
            onClose();
            void openCommunity(shell, community.id, channel.id);
          }}
        />
      ))}
    </Dialog>
  );
}
