import { useState } from 'react';
import { getUiLanguage } from '#i18n/languages/uiLanguages.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { dubbingText } from '../dubbingText.ts';

const languages = ['tr', 'de', 'en'] as const;

interface VoiceConsentProps {
  isBusy: boolean;
  /** Answers whether it has begun. */
  onBegin(language: string): Promise<boolean>;
}

/** Nothing is recorded before somebody has agreed to what becomes of it. */
export function VoiceConsent({ isBusy, onBegin }: VoiceConsentProps) {
  const { t } = dubbingText.useTexts();
  const [language, setLanguage] = useState<(typeof languages)[number]>('tr');
  const [isAgreed, setAgreed] = useState(false);
  return (
    <>
      <Field label={t('language')}>
        <Select
          disabled={isBusy}
          value={language}
          options={languages.map(value => ({ value, label: getUiLanguage(value).nativeLabel }))}
          onChange={setLanguage}
        />
      </Field>
      <Checkbox label={t('about')} checked={isAgreed} disabled={isBusy} onChange={setAgreed} />
      <Button
        kind="primary"
        busy={isBusy}
        disabled={!isAgreed}
        onClick={async () => {
          if (await onBegin(language)) setAgreed(false);
        }}
      >
        {t('begin')}
      </Button>
    </>
  );
}
