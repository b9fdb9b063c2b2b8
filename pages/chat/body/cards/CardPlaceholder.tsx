import './card.css';
import './CardPlaceholder.css';

interface CardPlaceholderProps {
  kind: 'profile' | 'community' | 'event' | 'post' | 'invitation' | 'page';
  compact?: boolean | undefined;
  /** Without it nobody is told, as other words say it already. */
  label?: string | undefined;
}

/** Keeps the place of a card that is on its way. */
export const CardPlaceholder = ({ kind, compact, label }: CardPlaceholderProps) => (
  <div
    className="chat-card chat-card-placeholder"
    data-kind={kind}
    data-compact={compact || undefined}
    {...(label ? { role: 'status', 'aria-busy': true, 'aria-label': label } : { 'aria-hidden': true })}
  >
    <i />
    <div>
      <i />
      <i />
      <i />
    </div>
  </div>
);
