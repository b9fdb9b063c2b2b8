import { type RefObject, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Lazy } from '#shell/kernel/Lazy.tsx';
import { Popover } from '#ui/layers/Popover.tsx';

interface StickerPickerProps {
  communityId: string;
  /** What opened the picker: it appears there. */
  triggerRef: RefObject<Element | null>;
  onSelect: (stickerId: string) => void;
  onClose: () => void;
}

const loadPanel = async () => (await import('./picking/StickerPickerPanel.tsx')).StickerPickerPanel;

/** Where people choose a sticker. */
export function StickerPicker({ communityId, triggerRef, onSelect, onClose }: StickerPickerProps) {
  const { t } = useTranslation('messaging');
  const [opener] = useState(() => triggerRef.current);
  return (
    <Popover anchor={opener} onClose={onClose} label={t('stickerPicker.label')} side="top" align="end">
      <Lazy load={loadPanel} props={{ communityId, onSelect, onClose }} />
    </Popover>
  );
}
