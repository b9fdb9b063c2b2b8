import { type ReactNode, useState } from 'react';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { profileScreenService } from '../../profileScreenService.ts';
import { PeopleList } from './PeopleList.tsx';
import { usePeoplePages } from './usePeoplePages.ts';

interface FollowRequestsPanelProps {
  /** Whatever changes when there may be other requests: they are read again. */
  version?: unknown;
  /** For a place with other things in it: without requests there is nothing then. */
  heading?: ReactNode;
  onChanged(): void;
}

/** Who asks to see one's private profile. One answer at a time. */
export function FollowRequestsPanel({ version, heading, onChanged }: FollowRequestsPanelProps) {
  const { t } = useTranslation('profile');
  const { t: tNotice } = useTranslation('notifications');
  const pages = usePeoplePages('requests', profileScreenService.listPrivateFollowRequests);
  useReloadAfter(version, pages.people.reload);
  const [isBusy, setBusy] = useState(false);

  async function answer(userId: string, approve: boolean) {
    setBusy(true);
    const stored = await profileScreenService.respondPrivateFollowRequest(userId, approve);
    setBusy(false);
    if (!stored.ok) {
      // They may have withdrawn it, or another device has answered.
      pages.people.reload();
      return pushFailure(stored.error);
    }
    pages.change(userId, () => undefined);
    onChanged();
  }
  return (
    <PeopleList
      pages={pages}
      heading={heading}
      empty={
        !heading && (
          <EmptyRoom
            small
            scene="letterbox"
            title={t('connections.noRequests')}
            text={t('connections.noRequestsBody')}
          />
        )
      }
    >
      {({ userId }) => (
        <span className="people-row-answers">
          <Button size="s" kind="soft" disabled={isBusy} onClick={() => answer(userId, true)}>
            {t('connections.letIn')}
          </Button>
          <Button size="s" kind="quiet" disabled={isBusy} onClick={() => answer(userId, false)}>
            {tNotice('desktop.decline')}
          </Button>
        </span>
      )}
    </PeopleList>
  );
}
