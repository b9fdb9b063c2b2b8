import { CreatorRank } from '#creator/league/CreatorRank.tsx';
import { openProfile } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { GiftLauncher } from '../../gifts/GiftLauncher.tsx';
import { FollowButton } from '../../shares/FollowButton.tsx';
import type { LiveShareSession } from '../../shares/liveShare.ts';
import { shareStream } from '../../shares/shareStream.ts';
import { liveBroadcasterName, liveTitle } from '../../texts/broadcastLabels.ts';
import { liveNowText } from '../../texts/liveNowText.ts';
import { LiveWatchAbout } from './LiveWatchAbout.tsx';
import { listModeration, reportStream } from './streamActions.ts';
import { useCommunity } from './useCommunity.ts';
import './LiveWatchInfo.css';

/** What the stream is called, who shows it, and where it comes from. */
export function LiveWatchInfo({ session, isPlaying }: { session: LiveShareSession; isPlaying: boolean }) {
  const shell = useShell();
  const { t } = liveNowText.useTexts();
  const community = useCommunity(session.communityId, isPlaying);
  const { id, broadcasterUserId: userId } = session;
  const name = liveBroadcasterName(session);
  const isOwn = userId === shell.userId;
  const open = () => void openProfile(shell, userId, { displayName: name, username: session.broadcasterUsername });
  const moderation = listModeration(shell, community, session, t);
  const report = { icon: 'flag', label: t('card.report'), onSelect: () => reportStream(shell, id) } as const;
  return (
    <section aria-label={t('watch.infoAria')}>
      <div className="live-info">
        <button
          type="button"
          className="live-info-face"
          aria-label={`${t('card.openProfile')}: ${name}`}
          onClick={open}
        >
          <MemberAvatar userId={userId} displayName={name} size={56} imageAlt="" />
        </button>
        <div>
          <h1>{liveTitle(session, t)}</h1>
          <p>
            <button type="button" className="live-info-name" onClick={open}>
              {name}
            </button>
            {t(`category.${session.category}`)}
            <CreatorRank userId={userId} />
          </p>
        </div>
        <GiftLauncher sessionId={id} />
        <Button kind="quiet" icon="share" onClick={() => void shareStream(id, t)}>
          {t('card.share')}
        </Button>
        {(!isOwn || moderation.length > 0) && (
          <MenuButton icon="more" label={t('watch.actionsAria')} items={[...(isOwn ? [] : [report]), ...moderation]} />
        )}
        {!isOwn && <FollowButton userId={userId} name={name} isMain />}
      </div>
      <LiveWatchAbout session={session} community={community} />
    </section>
  );
}
