import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { keepWriting } from '#ui/surroundings/keepWriting.ts';

interface JumpToLatestControlProps {
  /** How much others have written there meanwhile, where that is counted. */
  arrived?: number;
  onReturn(): void;
}

export function JumpToLatestControl({ arrived = 0, onReturn }: JumpToLatestControlProps) {
  const { t } = useTranslation('messaging');
  const look = {
    className: 'chat-list-return',
    icon: 'arrowDown',
    onMouseDown: keepWriting,
    onClick: onReturn,
  } as const;
  if (!arrived) return <IconButton {...look} label={t('jump.toBottom')} />;
  return (
    <Button {...look} aria-label={t('jump.newMessagesAria', { count: arrived })}>
      {t('jump.newMessages', { count: arrived })}
    </Button>
  );
}
