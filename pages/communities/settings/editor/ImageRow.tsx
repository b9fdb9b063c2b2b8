import { useRef } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import type { BrandingKind } from '../../branding/communityBrandingService.ts';
import type { ChosenImage } from './settingsDraft.ts';

interface ImageRowProps {
  kind: BrandingKind;
  image: ChosenImage;
  disabled: boolean;
  /** Without a file the community does without the image. */
  onChoose(file?: File): void;
}

const words = {
  icon: {
    label: 'communitySettings.icon',
    hint: 'communitySettings.iconHint',
    choose: 'communitySettings.chooseIcon',
    replace: 'communitySettings.replaceIcon',
  },
  banner: {
    label: 'communitySettings.banner',
    hint: 'communitySettings.bannerHint',
    choose: 'communitySettings.chooseBanner',
    replace: 'communitySettings.replaceBanner',
  },
} as const;

export function ImageRow({ kind, image, disabled, onChoose }: ImageRowProps) {
  const { t } = useTranslation('common');
  const input = useRef<HTMLInputElement>(null);
  const button = useRef<HTMLButtonElement>(null);
  const { label, hint, choose, replace } = words[kind];
  return (
    <SettingRow
      label={t(label)}
      hint={image instanceof File ? image.name : t(hint)}
      control={
        <>
          {image && (
            <Button
              kind="quiet"
              disabled={disabled}
              aria-label={`${t('action.remove')}: ${t(label)}`}
              onClick={() => {
                onChoose();
                // This button goes with the image.
                button.current?.focus();
              }}
            >
              {t('action.remove')}
            </Button>
          )}
          <Button ref={button} icon="image" disabled={disabled} onClick={() => input.current?.click()}>
            {t(image ? replace : choose)}
          </Button>
          <input
            ref={input}
            type="file"
            hidden
            accept="image/png,image/jpeg,image/webp"
            aria-label={t(label)}
            onChange={event => {
              const file = event.target.files?.[0];
              if (file) onChoose(file);
              // Otherwise the same file couldn't be chosen again.
              event.target.value = '';
            }}
          />
        </>
      }
    />
  );
}
