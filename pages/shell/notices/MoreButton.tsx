import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button, type ButtonProps } from '#ui/controls/Button.tsx';

interface MoreButtonProps extends Pick<ButtonProps, 'kind' | 'size' | 'disabled'> {
  label: string;
  /** For those who hear it. */
  name?: string;
  /** How many there are already. */
  shown: number;
  /** Whether the last reading failed. */
  hasFailed: boolean;
  onMore(): void;
}

/** Brings the next page of a list, and says so until it is there. */
export function MoreButton({ label, name, shown, hasFailed, onMore, ...look }: MoreButtonProps) {
  const { t } = useTranslation('common');
  const [shownBefore, setShownBefore] = useState<number>();
  const isLoading = shownBefore === shown && !hasFailed;
  return (
    <Button
      {...look}
      aria-label={name}
      onClick={() => {
        setShownBefore(shown);
        onMore();
      }}
    >
      {isLoading ? t('status.loading') : label}
    </Button>
  );
}
