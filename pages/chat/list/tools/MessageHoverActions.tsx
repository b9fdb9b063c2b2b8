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
}: MessageHoverActionsProps) {
  const { t } = useTranslation('messaging');
  return (
    <div className="chat-message-tools" role="toolbar" aria-label={t('hover.actions')} onKeyDown={moveInToolbar}>
      {canReply && <IconButton size="s" icon="reply" label={t('hover.reply')} onClick={onReply} />}
      {canReact && <IconButton size="s" icon="smile" label={t('hover.react')} onClick={onReact} />}
      {canEdit && <IconButton size="s" icon="edit" label={t('hover.edit')} onClick={onEdit} />}
      {canDelete && <IconButton size="s" icon="trash" label={t('hover.delete')} onClick={onDelete} />}
      <IconButton size="s" icon="more" label={t('hover.more')} onClick={onMore} />
    </div>
  );
}
