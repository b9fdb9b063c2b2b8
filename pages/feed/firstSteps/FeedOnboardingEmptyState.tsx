import type { ReactNode } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { usePictureChange } from '#people/media/usePictureChange.tsx';
import { useProfileMedia } from '#people/media/useProfileMedia.ts';
import { followedUsers } from '#people/relations/followedUsers.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Progress } from '#ui/data/Progress.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';

import type { HomeFeed } from '../home/homeParts.ts';
import { useMissed } from '../missed/useMissed.tsx';
import { writePost } from '../posting/writePost.ts';
import { feedOnboardingModel } from './feedOnboardingModel.ts';
import './FeedOnboardingEmptyState.css';

interface FirstStepsProps {
  feed: HomeFeed;
  otherwise: ReactNode;
}

/** Three steps after which the feed has something to tell. */
export function FeedOnboardingEmptyState({ feed, otherwise }: FirstStepsProps) {
  const { t } = useTranslation('feed');
  const shell = useShell();
  const { use, userId, navigation } = shell;
  const missed = useMissed();
  const picture = usePictureChange();
  const media = useProfileMedia(userId);
  const listStatus = useStoreValue(use(communityStore).listStatus);
  const joinedCommunityCount = useStoreValue(
    use(communityStore),
    all => all.filter(({ currentUserMembershipUserId }) => currentUserMembershipUserId).length,
  );
  const followCount = useStoreValue(use(followedUsers), ids => ids.length);
  // Nobody is taken for a newcomer only because the answer isn't there yet.
  if (listStatus === 'idle' || listStatus === 'loading') return null;
  const { kind, steps: done } = feedOnboardingModel({
    hasAvatar: Boolean(media.record?.avatar.path ?? media.record?.avatar.url),
    joinedCommunityCount,
    followCount,
    ownPostCount: feed.items.filter(({ authorId }) => authorId === userId).length,
  });
  // What is unread elsewhere is worth more than a word that nothing is new.
  if (kind === 'hidden' || (kind === 'settled' && missed)) return otherwise;
  if (kind === 'settled') return <EmptyRoom scene="letterbox" title={t('onboarding.settled')} />;

  const steps = [
    { key: 'avatar', verb: t('onboarding.addPhoto'), go: () => picture.choose('avatar') },
    { key: 'communities', verb: t('onboarding.discover'), go: () => void navigation.open('discovery') },
    { key: 'post', verb: t('onboarding.compose'), go: () => writePost(shell) },
  ] as const;
  const current = steps.find(({ key }) => !done[key])?.key;
  const completed = steps.filter(({ key }) => done[key]).length;
  const title = t(missed ? 'onboarding.progress' : 'onboarding.title');
  return (
    <section className="feed-first-steps" data-feed-onboarding aria-label={title}>
      <h2>{title}</h2>
      {!missed && <p>{t('onboarding.body')}</p>}
      <ol>
        {steps.map(({ key, verb, go }, index) => (
          <li key={key} data-done={done[key]} aria-current={key === current ? 'step' : undefined}>
            <span aria-hidden="true">{done[key] ? <Icon name="check" size="sm" /> : index + 1}</span>
            <strong>{t(`onboarding.step.${key}`)}</strong>
            {!done[key] && (
              <Button kind={key === current ? 'primary' : 'default'} onClick={go}>
                {verb}
              </Button>
            )}
          </li>
        ))}
      </ol>
      <Progress value={completed} max={steps.length} label={t('onboarding.progress')} />
      {picture.layer}
    </section>
  );
}
