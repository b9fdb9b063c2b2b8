import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { OutsideLink } from '#shell/links/OutsideLink.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import type { ExternalLinkTarget } from '../../links/externalLinks.ts';
import './links.css';

interface ExternalLinkChipProps {
  target: ExternalLinkTarget;
  /** Stands there instead of the address. */
  label?: string | undefined;
}

const loadWarning = async () => (await import('./ExternalLinkWarning.tsx')).ExternalLinkWarning;

/** A link that leads out of the application. One that deceives asks first. */
export function ExternalLinkChip({ target, label = target.displayUrl }: ExternalLinkChipProps) {
  const { t } = useTranslation('common');
  const { dialogs } = useShell();
  const looks = {
    className: 'chat-link',
    'aria-label': `${label} (${t('preview.externalLink')})`,
    children: (
      <>
        <Icon name="link" size={14} />
        {label}
      </>
    ),
  };
  if (!target.suspicious) return <OutsideLink href={target.url} {...looks} />;
  return (
    <button
      type="button"
      aria-haspopup="dialog"
      {...looks}
      onClick={event => {
        event.stopPropagation();
        dialogs.open(loadWarning, { target });
      }}
    />
  );
}
