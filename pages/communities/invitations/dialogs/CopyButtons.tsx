import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { takeFocus } from '#ui/surroundings/takeFocus.ts';
import { inviteCopy } from '../inviteCopy.ts';

interface CopyButtonsProps {
  link: string;
  /** The text around it for other chats. */
  invitation: string | undefined;
  copied: string | undefined;
  onCopy(text: string): void;
}

/** The link can be copied nowhere else, so the next key press does it. They stand where the link was asked for. */
export function CopyButtons({ link, invitation, copied, onCopy }: CopyButtonsProps) {
  const { t, locale } = useTranslation('common');
  const texts = invitation ? [link, invitation] : [link];
  const main = invitation ?? link;
  const next = texts.find(text => text === copied) ?? main;
  return texts.map(text => (
    <Button
      key={text}
      ref={text === next ? takeFocus : undefined}
      kind={text === main ? 'primary' : 'default'}
      icon={text === copied ? 'check' : undefined}
      onClick={() => onCopy(text)}
    >
      <span aria-live="polite">
        {text === copied ? t('action.copied') : text === link ? t('address.copy') : inviteCopy(locale).copyAll}
      </span>
    </Button>
  ));
}
