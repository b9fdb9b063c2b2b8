/*
 * Fills the place of the channel list when it has nothing to show. Three questions decide on text
 * and actions: whether the person is searching, whether they may manage channels, and whether they
 * are a visitor. The actions form one ordered list; the first that can be done becomes the main
 * button, and the rest become quiet buttons below.
 */
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { useBarrier } from '../../membership/useBarrier.ts';
import { type CommunityAccess, canManageCommunityChannels } from '../../rules/communityPermissions.ts';

interface EmptyChannelsProps {
  communityId: string;
  access: CommunityAccess;
  isSearching: boolean;
  onCreateCategory(name: string): void;
  onJoin?: (() => void) | undefined;
  /** Missing where nobody can join with an invitation. */
  onJoinWithInvite?: (() => void) | undefined;
  onOpenPanel(): void;
  onReload(): void;
}

/** In no other language: the others read it as well. */
const firstCategory = 'Text channels';

/** Says why the list is empty, and what the person can do about it. */
export function EmptyChannels(props: EmptyChannelsProps) {
  const { access, isSearching, onCreateCategory, onJoin, onJoinWithInvite, onOpenPanel, onReload } = props;
  const { t } = useTranslation('community');
  const { t: tFeed } = useTranslation('feed');
  const { t: tCommon } = useTranslation('common');
  const barrier = useBarrier(props.communityId, access);
  // A barrier, if there is one, gives the label in place of the usual words for joining or asking
  // to join. It changes the label only: whether the action is offered depends on access.canJoin
  // and onJoin.
  const joining = barrier
    ? t(`discovery.${barrier}`)
    : tCommon(access.isByRequest ? 'address.request' : 'address.join');
  const canManage = canManageCommunityChannels(access);
  const reload = [t('sidebar.reload'), onReload] as const;
  // The order counts, since the first entry becomes the main button. For a manager that is
  // creating a category; during a search both are left out and reloading takes the lead.
  const managing = [
    [t('sidebar.createCategory'), () => onCreateCategory(firstCategory)],
    [t('sidebar.manageChannels'), onOpenPanel],
  ] as const;
  // Managing is asked about before visiting, here and for the texts below. Keep the two in the
  // same order, or the words and the buttons may speak to different people.
  const actions = canManage
    ? [...(isSearching ? [] : managing), reload]
    : access.isVisitor
      ? ([[joining, access.canJoin ? onJoin : undefined], [t('sidebar.haveInvite'), onJoinWithInvite], reload] as const)
      : ([reload, [t('sidebar.info'), onOpenPanel]] as const);
  // Actions without a function to run drop out, and the next one moves up. A visitor who can't
  // join but has onJoinWithInvite gets the invitation as main button. The reload is always there
  // for everybody but visitors; a visitor may end up with no action, and then first is undefined.
  const [first, ...others] = actions.flatMap(([label, run]) => (run ? [{ label, run }] : []));
  // A search comes first whoever the person is, because the list may be empty only for the words
  // they typed.
  const [title, description] = isSearching
    ? ([tFeed('prototype.noChannelResults'), tFeed('prototype.noChannelResultsCopy')] as const)
    : canManage
      ? ([t('sidebar.noChannels'), t('sidebar.setupChannels')] as const)
      : access.isVisitor
        ? ([t('sidebar.noPublicChannels'), t('sidebar.noPublicChannelsHint')] as const)
        : ([t('sidebar.noVisibleChannels'), t('sidebar.channelsVisibleHint')] as const);
  return (
    <EmptyRoom
      scene={isSearching ? 'telescope' : 'campfire'}
      small
      title={title}
      text={description}
      verb={first?.label}
      onAct={first?.run}
    >
      <div className="communities-empty-actions">
        {others.map(({ label, run }) => (
          <Button key={label} kind="quiet" onClick={run}>
            {label}
          </Button>
        ))}
      </div>
    </EmptyRoom>
  );
}
