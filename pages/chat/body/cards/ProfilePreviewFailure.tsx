import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import './card.css';

interface ProfilePreviewFailureProps {
  handle: string;
  /** The trouble may pass; otherwise nobody has that name. */
  unavailable: boolean;
  onRetry: () => void;
}

export function ProfilePreviewFailure({ handle, unavailable, onRetry }: ProfilePreviewFailureProps) {
  const { t } = useTranslation('common');
  const [title, help, verb] = unavailable
    ? [t('preview.profileUnavailable'), t('preview.profileUnavailableHelp'), t('preview.tryAgain')]
    : [t('preview.profileMissing', { handle }), t('preview.profileMissingHelp'), t('preview.searchPeople')];
  return (
    <article className="chat-card" data-kind="profile">
      <Icon name={unavailable ? 'warning' : 'userCircle'} size={28} />
      <div className="chat-card-failure">
        <strong>{title}</strong>
        <small>{help}</small>
      </div>
      <Button
        size="s"
        onClick={event => {
          event.stopPropagation();
          if (unavailable) onRetry();
          else dispatchEvent(new Event('zuvan:profile-preview-search'));
        }}
      >
        {verb}
      </Button>
    </article>
  );
}
