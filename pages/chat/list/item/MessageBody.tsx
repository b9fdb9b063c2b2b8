import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { ExternalLinkPreview } from '../../body/ExternalLinkPreview.tsx';
import { LinkOnlyPreview } from '../../body/LinkOnlyPreview.tsx';
import { MessageText } from '../../body/MessageText.tsx';
import type { WorkspaceMessage } from '../../history/workspaceMessage.ts';
import { linkPreviewSuppression } from '../../messages/linkPreviewSuppression.ts';
import { Sticker } from '../../stickers/Sticker.tsx';
import { readStickerId } from '../../text/readStickerId.ts';
import { TranslatedContent } from '../../translation/TranslatedContent.tsx';
import { hasOwnWords } from '../hasOwnWords.ts';
import type { MessageView } from './messageView.ts';

interface MessageBodyProps {
  message: WorkspaceMessage;
  view: MessageView;
  onYouMention: (isCalled: boolean) => void;
}

/** What somebody said, with the cards of what it links to. */
export function MessageBody({ message, view, onYouMention }: MessageBodyProps) {
  const { t } = useTranslation('messaging');
  const withoutPreview = useShell().use(linkPreviewSuppression);
  const { id, clientMessageId, body, createdAt, editedAt, deletedAt, localStatus } = message;
  if (deletedAt) {
    return (
      <p className="chat-message-note" data-tooltip={t('channel.deletedBody')}>
        {t('channel.deletedShort')}
      </p>
    );
  }
  if (!hasOwnWords(message)) return null;
  const stickerId = readStickerId(body);
  if (stickerId) return <Sticker stickerId={stickerId} />;
  return (
    <>
      <TranslatedContent
        scope="communities"
        sourceId={id}
        revision={editedAt ?? createdAt}
        originalText={body}
        eligible={localStatus === 'sent'}
      >
        {text => (
          <MessageText
            body={text}
            currentUserId={view.currentUserId}
            communityId={view.communityId}
            onYouMention={onYouMention}
          />
        )}
      </TranslatedContent>
      <LinkOnlyPreview body={body} allowInline />
      <ExternalLinkPreview body={body} inlineChip suppressed={withoutPreview.has(id, clientMessageId)} />
    </>
  );
}
