import { communityStore } from '#communities/joined/communityStore.ts';
import { joinCommunityDialog } from '#communities/menus/menuServices.ts';
import { openCommunity } from '#communities/opening/openCommunity.ts';
import { ownJoinRequests } from '#communities/requests/ownJoinRequests.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import { useFresh } from '../contract/useFresh.ts';
import { businessCommunityService } from './businessCommunityService.ts';
import './BusinessCommunity.css';

/** The community of a business, and the way into it. Businesses without one have nothing here. */
export function BusinessCommunity({ organizationId }: { organizationId: string }) {
  const { t } = useTranslation('businessCommunity');
  const shell = useShell();
  const { use, dialogs } = shell;
  const loaded = useFresh(organizationId, () => businessCommunityService.read(organizationId));
  const asked = useStoreValue(use(ownJoinRequests));
  const joined = useStoreValue(use(communityStore), communities => communities.map(({ id }) => id).join());
  useReloadAfter(`${asked.join()} ${joined}`, loaded.reload);
  const joining = use(joinCommunityDialog);
  const found = loaded.state === 'there' ? loaded.data.data : null;
  if (!found) return null;

  const { community, membership, action } = found;
  const { id: communityId, kind } = community;
  function enter() {
    if (action === 'open') return openCommunity(shell, communityId);
    if (joining) dialogs.open(joining, { communityId });
    return undefined;
  }
  return (
    <section className="business-community">
      <h2>{t('title')}</h2>
      <div>
        <PlaceMark community={community} size={42} />
        <p>
          <b>{community.name}</b>
          <small>{t(`kind.${kind}`)}</small>
        </p>
      </div>
      <Button kind={action === 'open' ? 'default' : 'soft'} disabled={action === 'none'} onClick={enter}>
        {t(membership === 'request_pending' ? 'action.pending' : `action.${action}`)}
      </Button>
    </section>
  );
}
