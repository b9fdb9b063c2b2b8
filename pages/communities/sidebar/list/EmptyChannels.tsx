import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import { type CommunityAccess, canManageCommunityChannels } from '../../rules/communityAccess.ts';

interface EmptyChannelsProps {
  access: CommunityAccess;
  isSearching: boolean;
  onCreateCategory(name: string): void;
  onJoin?: (() => void) | undefined;
  onReload(): void;
}

/** Every community calls its first category so: others read it, in whatever language. */
const firstCategory = 'Text channels';

/** Says why the list is empty, and what the person can do about it. */
export function EmptyChannels({ access, isSearching, onCreateCategory, onJoin, onReload }: EmptyChannelsProps) {
  const { t } = useTranslation('community');
  const { t: tFeed } = useTranslation('feed');
  const { t: tCommon } = useTranslation('common');
  if (isSearching) {
    return (
      <ErrorStateCard
        state="empty"
        icon="search"
        title={tFeed('prototype.noChannelResults')}
        description={tFeed('prototype.noChannelResultsCopy')}
      />
    );
  }
  const canManage = canManageCommunityChannels(access);
  const [action, onAction] = canManage
    ? ([t('sidebar.createCategory'), () => onCreateCategory(firstCategory)] as const)
    : access.canJoin && onJoin
      ? ([tCommon('address.join'), onJoin] as const)
      : ([t('sidebar.reload'), onReload] as const);
  const [icon, title, description] = canManage
    ? (['plus', t('sidebar.noChannels'), t('sidebar.setupChannels')] as const)
    : access.isVisitor
      ? (['eye', t('sidebar.noPublicChannels'), t('sidebar.visitor.text')] as const)
      : (['hash', t('sidebar.noVisibleChannels'), t('sidebar.channelsVisibleHint')] as const);
  return (
    <ErrorStateCard
      state="empty"
      icon={icon}
      title={title}
      description={description}
      retryLabel={action}
      onRetry={onAction}
    />
  );
}
