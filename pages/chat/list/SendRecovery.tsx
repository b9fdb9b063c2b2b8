import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';
import { Button } from '#ui/controls/Button.tsx';
import { communityMessagingCopy } from '../copy/communityMessagingCopy.ts';
import type { WorkspaceMessage } from '../history/workspaceMessage.ts';
import { deliveryStates } from './deliveryState.ts';
import type { MessageActions } from './messageActions.ts';
import './SendRecovery.css';

interface SendRecoveryProps {
  message: WorkspaceMessage;
  actions: Pick<MessageActions, 'onRetrySend' | 'onRemoveFailed'>;
}

/** What can be done about a message of one's own that nobody has got yet. */
export function SendRecovery({ message, actions }: SendRecoveryProps) {
  const { t, locale } = useTranslation('messaging');
  const { canRetry, canRemove } = deliveryStates[message.localStatus];
  if (!canRemove) return null;
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset would look like a form
    <div className="chat-recovery" role="group" aria-label={communityMessagingCopy(locale, 'recovery')}>
      {canRetry && (
        <Button size="s" icon="refresh" onClick={() => actions.onRetrySend(message)}>
          {t('action.retry')}
        </Button>
      )}
      <Button size="s" kind="quiet" onClick={() => void copyWithNotice(message.body, t('message.copied'))}>
        {t('messageAction.copyTitle')}
      </Button>
      <Button size="s" kind="quiet" onClick={() => actions.onRemoveFailed(message)}>
        {t('action.remove')}
      </Button>
    </div>
  );
}
