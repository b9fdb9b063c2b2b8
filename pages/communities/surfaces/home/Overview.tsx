import { type MouseEvent, type ReactNode, useMemo } from 'react';
import { EmojiText } from '#chat/emoji/EmojiText.tsx';
import { nameFiles } from '#chat/text/nameFiles.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { communityDiscoveryCopy } from '../../copy/communityDiscoveryCopy.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { type CommunityAccess, getCommunityAccess } from '../../rules/communityPermissions.ts';
import { ChannelDirectory } from './ChannelDirectory.tsx';
import { PersonRow } from './PersonRow.tsx';

interface OverviewProps {
  /** What goes on right now. */
  news: ReactNode;
  community: WorkspaceCommunity;
  access: CommunityAccess;
  members: readonly WorkspaceMember[];
  announcement: { channel: WorkspaceChannel; body: string } | undefined;
  about: ReactNode;
  /** Those that come next. */
  events: readonly ReactNode[];
  /** They stand below what was there before them. */
  areEventsLate: boolean;
  onOpenChannel(channel: WorkspaceChannel): void;
  onOpenMember(event: MouseEvent, member: WorkspaceMember): void;
}

/** Looks at each member alone, as there may be thousands. */
const findKeepers = (community: WorkspaceCommunity, members: readonly WorkspaceMember[]) =>
  members
    .filter(member => getCommunityAccess(member.userId, { ...community, members: [member] }).isModerator)
    .slice(0, 4);

/** The newest announcement and the channels of a community; beside them what comes next, and who looks after it. */
export function Overview(props: OverviewProps) {
  const { news, community, access, members, announcement, about, events, areEventsLate } = props;
  const { onOpenChannel, onOpenMember } = props;
  const { t, locale } = useTranslation('messaging');
  const copy = communityDiscoveryCopy(locale);
  const keepers = useMemo(
    () => (access.canViewMemberList ? findKeepers(community, members) : []),
    [access.canViewMemberList, community, members],
  );
  const coming = events.length > 0 && (
    <section>
      <h2>{copy.upcoming}</h2>
      {events}
    </section>
  );
  return (
    <div className="communities-home-overview">
      <div>
        {news}
        {announcement && (
          <section className="communities-home-news">
            <h2>
              <Icon name="megaphone" size={16} /> {copy.announcement}
            </h2>
            <p>
              <EmojiText text={nameFiles(t, announcement.body)} />
            </p>
            <Button size="s" onClick={() => onOpenChannel(announcement.channel)}>
              {copy.open}
            </Button>
          </section>
        )}
        {about}
        <ChannelDirectory community={community} access={access} onOpen={onOpenChannel} />
      </div>
      {(events.length > 0 || keepers.length > 0) && (
        <aside>
          {!areEventsLate && coming}
          {keepers.length > 0 && (
            <section>
              <h2>{copy.moderators}</h2>
              {keepers.map(member => (
                <PersonRow key={member.userId} member={member} onOpen={onOpenMember} />
              ))}
            </section>
          )}
          {areEventsLate && coming}
        </aside>
      )}
    </div>
  );
}
