import type { ReactNode } from 'react';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import './Notice.css';

interface NoticeProps {
  tone?: 'info' | 'accent' | 'success' | 'warning' | 'danger' | undefined;
  icon?: IconName | undefined;
  /** `name` is for those who hear it, where the label alone says too little. */
  action?: { label: string; name?: string; onSelect: () => void; busy?: boolean } | undefined;
  onDismiss?: (() => void) | undefined;
  /** Where "Close" would say too little. */
  dismissLabel?: string | undefined;
  className?: string | undefined;
  children: ReactNode;
}

/** A line at the top of the pane that it concerns. */
export function Notice({
  tone = 'info',
  icon = 'info',
  action,
  onDismiss,
  dismissLabel,
  className = '',
  children,
}: NoticeProps) {
  const texts = useUiTexts();
  return (
    <div className={`ui-notice ${className}`} data-tone={tone} role={tone === 'danger' ? 'alert' : 'status'}>
      <Icon name={icon} size={18} filled />
      <p>{children}</p>
      {action && (
        <Button kind="quiet" size="s" aria-label={action.name} busy={action.busy} onClick={action.onSelect}>
          {action.label}
        </Button>
      )}
      {onDismiss && <IconButton icon="close" label={dismissLabel ?? texts.close} size="s" onClick={onDismiss} />}
    </div>
  );
}
