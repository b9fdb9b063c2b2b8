import type { MouseEvent } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { moveInToolbar } from '#ui/layout/moveInToolbar.ts';
import './MessageHoverActions.css';

interface MessageHoverActionsProps {
  onReply: () => void;
  onReact: (event: MouseEvent) => void;
  onEdit: () => void;
  onDelete: () => void;
  onMore: (event: MouseEvent) => void;
  canReply: boolean;
  canReact: boolean;
  canEdit: boolean;
  canDelete: boolean;
  /** Heard in place of "Delete". */
  deleteName: string | undefined;
}

export function MessageHoverActions({
  onReply,
  onReact,
  onEdit,
  onDelete,
  onMore,
  canReply,
  canReact,
  canEdit,
  canDelete,
  deleteName,
}: MessageHoverActionsProps) {
  const { t } = useTranslation('messaging');
  return (
    <div className="chat-message-tools" role="toolbar" aria-label={t('hover.actions')} onKeyDown={moveInToolbar}>
      {canReply && <IconButton size="s" icon="reply" label={t('hover.reply')} onClick={onReply} />}
      {canReact && <IconButton size="s" icon="smile" label={t('hover.react')} onClick={onReact} />}
      {canEdit && <IconButton size="s" icon="edit" label={t('hover.edit')} onClick={onEdit} />}
      {canDelete && (
        <IconButton
          size="s"
          icon="trash"
          label={t('hover.delete')}
          {...(deleteName && { 'aria-label': deleteName })}
          onClick={onDelete}
        />
      )}
      <IconButton size="s" icon="more" label={t('hover.more')} onClick={onMore} />
    </div>
  );
}
