import type { ReactNode } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { ErrorRetryCard } from '#ui/notices/ErrorStateCard.tsx';
import { directConversations } from '../../conversations/directConversations.ts';

/** Until it is known with whom the person writes, nobody can say that there is nothing: `children` do so afterwards. */
export function AwaitedConversations({ children }: { children?: ReactNode }) {
  const { t } = useTranslation('messaging');
  const conversations = useShell().use(directConversations);
  const reading = useStoreValue(conversations.reading);
  if (reading === 'waiting') return <Skeleton rows={6} />;
  if (reading !== 'failed') return children;
  return <ErrorRetryCard title={t('list.loadFailed')} onRetry={() => void conversations.refresh()} />;
}
