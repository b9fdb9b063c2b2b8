import { useState } from 'react';
import { legalConfig } from '#core/config/legalConfig.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { deepLinkService } from '#shell/links/deepLinkService.ts';
import { authService } from '../../auth/authService.ts';
import type { RegistrationIdentity } from '../../registration/registrationRules.ts';
import { useAttempt } from '../useAttempt.ts';
import { emptyRegistration, type RegistrationDraft } from './registrationDraft.ts';
import { unconfirmedAddress } from './unconfirmedAddress.ts';
import { useEmailConfirmation } from './useEmailConfirmation.ts';

/** What is typed to register, and what became of it. */
export function useRegistration() {
  const locale = useLocale();
  const [draft, setDraft] = useState(emptyRegistration);
  const { run, ...attempt } = useAttempt();
  const confirming = useEmailConfirmation();

  return {
    ...attempt,
    ...confirming,
    draft,
    change: (changes: Partial<RegistrationDraft>) => setDraft(current => ({ ...current, ...changes })),
    async submit(identity: RegistrationIdentity) {
      const email = draft.email.trim();
      const result = await run(() =>
        authService.signUpWithEmailPassword({
          email,
          password: draft.password,
          displayName: '',
          acceptedLegalVersion: legalConfig.currentVersion,
          publicWebIndexing: true,
          identity,
          language: locale,
        }),
      );
      if (result.ok) {
        confirming.begin(email);
        unconfirmedAddress.keep(email);
        deepLinkService.reservePlaces(email);
        // Only the address is there still to be mended: others may sit at this computer before the mail is read.
        const { hasAcceptedTerms, hasReadPrivacy } = draft;
        setDraft({ ...emptyRegistration, email, hasAcceptedTerms, hasReadPrivacy });
      } else if (result.error.code === 'REGISTRATION_TR_ADULT_ONLY') {
        setDraft(emptyRegistration);
      }
    },
  };
}
