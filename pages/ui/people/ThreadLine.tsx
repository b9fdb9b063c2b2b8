import { AvatarStack } from './AvatarStack.tsx';
import './ThreadLine.css';

interface ThreadLineProps {
  /** The latest to answer. */
  members: Parameters<typeof AvatarStack>[0]['members'];
  /** How many replies there are, in words. */
  replies: string;
  /** How many of them are new. */
  fresh?: string | false | undefined;
  /** Seen only while somebody is at the message: when the last one came. */
  last?: string | undefined;
  onOpen: () => void;
}

/** Stands below a message that others have answered apart from the conversation, and leads there. */
export const ThreadLine = ({ members, replies, fresh, last, onOpen }: ThreadLineProps) => (
  <button type="button" className="ui-thread-line" onClick={onOpen}>
    {members.length > 0 && (
      <span aria-hidden="true">
        <AvatarStack members={members} max={3} size={20} />
      </span>
    )}
    {replies}
    {fresh && <b>{fresh}</b>}
    {last && <small>{last}</small>}
  </button>
);
