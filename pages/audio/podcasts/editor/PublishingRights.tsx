import { useState } from 'react';
import { LegalDocumentModal } from '#account/legal/LegalDocumentModal.tsx';
import type { LegalDocumentId } from '#account/legal/legalDocumentOrder.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { podcastText } from '../parts/podcastText.ts';

/** What whoever publishes answers for. */
export function PublishingRights() {
  const { t } = podcastText.useTexts();
  const { t: tCommon } = useTranslation('common');
  const [reading, setReading] = useState<LegalDocumentId>();
  return (
    <section className="audio-editor-rights">
      <small>{t('editor.rights')}</small>
      <Button size="s" kind="quiet" onClick={() => setReading('acceptableUse')}>
        {t('editor.acceptableUse')}
      </Button>
      <Button size="s" kind="quiet" onClick={() => setReading('guidelines')}>
        {tCommon('communityAdmin.guidelines')}
      </Button>
      {reading && <LegalDocumentModal documentId={reading} onClose={() => setReading(undefined)} />}
    </section>
  );
}
