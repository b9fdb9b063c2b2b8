import { useLocale } from '#i18n/translation/useTranslation.ts';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { VerificationRequestPanel } from './VerificationRequestPanel.tsx';
import { verificationCopy } from './verificationCopy.ts';

export const ProfileVerificationDialog = ({ onClose }: { onClose(): void }) => (
  <Dialog open title={verificationCopy(useLocale()).title} onClose={onClose}>
    <VerificationRequestPanel target={{ kind: 'profile' }} />
  </Dialog>
);
