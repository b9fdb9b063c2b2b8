import './Presence.css';

interface PresenceProps {
  status: 'online' | 'idle' | 'dnd' | 'offline';
  /** The status in words, unless they stand beside it. */
  label?: string | undefined;
}

/** Each status has a shape of its own: disc, crescent, bar and ring. Inside an avatar it sits at the corner. */
export const Presence = ({ status, label }: PresenceProps) => (
  <span className="ui-presence" data-status={status} role="img" aria-label={label} aria-hidden={!label} />
);
