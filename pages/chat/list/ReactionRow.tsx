import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ExpressionGlyph } from '../emoji/ExpressionGlyph.tsx';
import type { WorkspaceMessage } from '../history/workspaceMessage.ts';
import './ReactionRow.css';

interface ReactionRowProps {
  message: WorkspaceMessage;
  /** Whose own emojis may be among them. */
  communityId: string | undefined;
  onToggle: (message: WorkspaceMessage, emoji: string) => void;
}

export function ReactionRow({ message, communityId, onToggle }: ReactionRowProps) {
  const { t } = useTranslation('messaging');
  if (!message.reactions.length) return null;
  return (
    <div className="chat-reactions">
      {message.reactions.map(({ emoji, count, reactedByCurrentUser }) => (
        <button
          key={emoji}
          type="button"
          aria-pressed={reactedByCurrentUser}
          aria-label={t('message.reactionAria', { emoji, count })}
          onClick={() => onToggle(message, emoji)}
        >
          <span>
            <ExpressionGlyph communityId={communityId} text={emoji} />
          </span>{' '}
          {count}
        </button>
      ))}
    </div>
  );
}
