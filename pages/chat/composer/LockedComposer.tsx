import { Button } from '#ui/controls/Button.tsx';
import { Heard } from '#ui/controls/Heard.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import './MessageComposer.css';

interface LockedComposerProps {
  label: string;
  /** Why nobody can write here now. */
  reason: string;
  /** What somebody had written until then: it is still theirs to be said elsewhere. */
  text: string;
  actionLabel: string | undefined;
  onAction: (() => void) | undefined;
}

export const LockedComposer = ({ label, reason, text, actionLabel, onAction }: LockedComposerProps) => (
  <section className="chat-composer" data-locked aria-label={label}>
    {text && (
      <div className="composer-input-wrap">
        <textarea aria-label={label} value={text} readOnly />
      </div>
    )}
    <div className="chat-composer-line">
      <Icon name="lock" size="sm" />
      <div role="status">
        <Heard>{reason}</Heard>
      </div>
      <div className="composer-input-wrap">
        <textarea placeholder={reason} rows={1} disabled />
      </div>
      {actionLabel && onAction && (
        <Button kind="primary" size="s" onClick={onAction}>
          {actionLabel}
        </Button>
      )}
    </div>
  </section>
);
