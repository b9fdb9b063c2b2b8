import { useState } from 'react';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { VerificationRequestPanel } from './VerificationRequestPanel.tsx';
import { verificationCopy } from './verificationCopy.ts';

export function ProfileVerificationDialog({ onClose }: { onClose(): void }) {
  const [isUnsaved, setUnsaved] = useState(false);
  return (
    <Dialog open title={verificationCopy(useLocale()).title} ignoresPressBeside={isUnsaved} onClose={onClose}>
      <VerificationRequestPanel target={{ kind: 'profile' }} onUnsaved={setUnsaved} />
    </Dialog>
  );
}
