import { type ComponentProps, useState } from 'react';
import { useHasLeft } from '#core/loading/useHasLeft.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import type { ServiceError } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { friendRequests } from '#people/relations/friendRequests.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { explainFailure, pushFailure } from '#shell/notices/socialError.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import { notificationCenter } from '../../inbox/notificationCenter.ts';
import type { NotificationItem } from '../../inbox/notificationItem.ts';
import type { NotificationRow } from './NotificationRow.tsx';

interface Answer {
  /** Of the request. */
  id: string;
  reply: 'accept' | 'decline';
  itemId: string;
}

interface Refused extends Answer {
  error: ServiceError;
}

/** Lets people answer friend requests in a list of notifications: one at a time, and again what failed last. */
export function useFriendRequests() {
  const { t, locale } = useTranslation('common');
  const { use } = useShell();
  const service = use(friendRequests);
  const hasLeft = useHasLeft();
  const requests = useStoreValue(service);
  const [isAnswering, setAnswering] = useState(false);
  const [failed, setFailed] = useState<Refused | null>(null);

  function findRequest({ preferenceCategory, friendRequestId, actorId }: NotificationItem) {
    if (preferenceCategory !== 'friend_request' || !actorId) return undefined;
    const waiting = requests.filter(({ direction }) => direction === 'incoming');
    return waiting.find(({ id, userId }) => (friendRequestId ? id === friendRequestId : userId === actorId));
  }
  async function answer(given: Answer) {
    if (isAnswering) return;
    setAnswering(true);
    setFailed(null);
    const answered = await service.answer(given.id, given.reply);
    setAnswering(false);
    if (answered.ok) use(notificationCenter).markRead(given.itemId);
    else setFailed({ ...given, error: answered.error });
    if (!answered.ok && hasLeft()) pushFailure(answered.error);
  }

  return {
    answersTo(item: NotificationItem): Partial<ComponentProps<typeof NotificationRow>> {
      const request = findRequest(item);
      if (!request) return {};
      return { isAnswering, onAnswer: reply => void answer({ id: request.id, reply, itemId: item.id }) };
    },
    failure: failed && (
      <Notice tone="danger" action={{ label: t('action.retry'), onSelect: () => void answer(failed) }}>
        {explainFailure(failed.error, locale)}
      </Notice>
    ),
  };
}
