import type { ReactNode } from 'react';
import { CommunityCover, CommunityMark } from '#communities/branding/CommunityArt.tsx';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { meetingSession } from '../../session/meetingSession.ts';
import { useMeetingCommunity } from '../../session/useMeetingCommunity.ts';

interface MeetingTicketProps {
  /** Where a link leads that may be closed: of that room only the name is shown that was known before. */
  roomId?: string;
  /** In place of the meeting's own name. */
  title?: string;
  /** Stands below the title. */
  detail?: ReactNode;
  role?: 'status' | 'alert' | undefined;
  children?: ReactNode;
  /** The buttons: what leads away first, then what leads on. */
  actions: ReactNode;
}

/** The meeting as a card of its place: before people come in, while they wait, and when it didn't work. */
export function MeetingTicket({ roomId, title, detail, role, children, actions }: MeetingTicketProps) {
  const context = useShellValue(
    shell => shell.use(meetingSession),
    ({ context }) => (roomId === undefined || context?.roomId === roomId ? context : null),
  );
  const community = useMeetingCommunity(context);
  return (
    <section className="meetings-ticket" aria-labelledby="meeting-prejoin-title" role={role}>
      {community && <CommunityCover community={community} fade />}
      <div className="meetings-ticket-content">
        {community && (
          <div className="meetings-ticket-place">
            <CommunityMark community={community} size={44} />
            <span>{[community.name, title && context?.roomTitle].filter(Boolean).join(' · ')}</span>
          </div>
        )}
        <div>
          <h1 id="meeting-prejoin-title">{title ?? context?.roomTitle}</h1>
          {detail && <p>{detail}</p>}
        </div>
        {children}
        <footer>{actions}</footer>
      </div>
    </section>
  );
}
