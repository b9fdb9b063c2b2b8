import { CommunityMark } from '#communities/branding/CommunityArt.tsx';
import { communityStore } from '#communities/joined/communityStore.ts';
import { canManageCommunityChannels, getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { createCommunityDialog } from '#shell/navigation/navigationServices.ts';
import { Button } from '#ui/controls/Button.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { liveNowText } from '../../texts/liveNowText.ts';
import { foundStage, makeRoom } from './makeStage.ts';

/** For those who have no room to go live in yet: where they can make one, else who can let them. */
export function WayToStage({ onClose }: { onClose(): void }) {
  const { t } = liveNowText.useTexts();
  const { t: tNavigation } = useTranslation('navigation');
  const shell = useShell();
  const { use, userId } = shell;
  const own = useStoreValue(use(communityStore), all =>
    all.filter(
      community => community.kind === 'text' && canManageCommunityChannels(getCommunityAccess(userId, community)),
    ),
  );
  const foundCommunity = use(createCommunityDialog);
  if (!own.length) {
    return (
      <>
        <p>{t('account.noRoom')}</p>
        {foundCommunity && (
          <Button
            kind="soft"
            icon="plus"
            onClick={() => {
              onClose();
              void foundStage(shell, foundCommunity, t('account.roomName'));
            }}
          >
            {tNavigation('search.createCommunity')}
          </Button>
        )}
      </>
    );
  }
  return (
    <>
      <p>{t('account.firstRoom')}</p>
      {own.map(community => (
        <ListRow
          key={community.id}
          start={<CommunityMark community={community} size={34} />}
          title={community.name}
          end={
            <Button
              kind="soft"
              size="s"
              onClick={() => {
                onClose();
                void makeRoom(shell, community);
              }}
            >
              {t('account.createRoom')}
            </Button>
          }
        />
      ))}
    </>
  );
}
