/*
 * Collects a registration and hands on only an identity that has passed the local checks. Each
 * edit goes to the owner of the draft; on submit `checkIdentity` judges the draft together with
 * the loaded countries and the answer about the username. The result leads to `onUnderage`, to a
 * fault with the focus on its field, or, after the password length, to `onSubmit`. Local faults
 * live in this component, while errors of the service arrive through `errorCode` and show only
 * when there is no local fault.
 */
import { type SubmitEvent, useEffect, useRef, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { AuthCard } from '#shell/entrance/AuthCard.tsx';
import { AuthFrame } from '#shell/entrance/AuthFrame.tsx';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Form } from '#ui/fields/Form.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { authErrorKey } from '../../auth/authErrorMap.ts';
import { LegalDocumentModal } from '../../legal/LegalDocumentModal.tsx';
import { registrationCopy } from '../../registration/registrationCopy.ts';
import { PasswordField } from '../fields/PasswordField.tsx';
import { useKeptFocus } from '../fields/useKeptFocus.ts';
import { AgeAssuranceNotice } from './AgeAssuranceNotice.tsx';
import { checkIdentity, type IdentityField } from './checkIdentity.ts';
import type { RegisterScreenProps } from './RegisterScreen.tsx';
import { RegistrationIdentityFields } from './RegistrationIdentityFields.tsx';
import type { RegistrationDraft } from './registrationDraft.ts';
import { useHandleCheck } from './useHandleCheck.ts';
import { useRegistrationCountries } from './useRegistrationCountries.ts';
import './RegistrationForm.css';

/**
 * Imported as a type only, so the two modules don't depend on each other in a circle at run time.
 */
interface RegistrationFormProps extends Omit<RegisterScreenProps, 'emailConfirmation'> {
  /**
   * Called instead of `onSubmit`; nothing is sent in that case.
   */
  onUnderage: (minimumAge: number) => void;
}

/**
 * In UTF-16 units, as `length` counts them: 7 are refused, 8 pass.
 */
const shortestPassword = 8;

export function RegistrationForm({
  draft,
  onChange,
  loading,
  errorCode,
  notice,
  onSubmit,
  onSwitchToLogin,
  onUnderage,
}: RegistrationFormProps) {
  const { t, locale } = useTranslation('auth');
  const copy = registrationCopy(locale);
  const form = useRef<HTMLFormElement>(null);
  // `field` is absent when the fault is the password. `text` may be empty, which still counts as a
  // fault but shows no notice.
  const [fault, setFault] = useState<{ text: string; field?: IdentityField } | null>(null);
  // One state for both documents, so only one of them can be open at a time.
  const [shown, setShown] = useState<'terms' | 'privacy' | null>(null);
  const countryList = useRegistrationCountries();
  // Called here and not beside the input, because `submit` needs the same answer that the field
  // displays.
  const handle = useHandleCheck(draft.username);
  // Taken out of `handle` so that the effect depends on this function and not on the whole object.
  const { retry: checkHandle } = handle;
  useEffect(() => {
    // The service doesn't say which detail it refused. Somebody else may have taken the name meanwhile.
    if (errorCode === 'AUTH_INVALID_INPUT') checkHandle();
  }, [errorCode, checkHandle]);
  useKeptFocus(loading);

  // A locked device gets a notice of its own, with another tone and icon, so it is kept out of
  // `error`.
  const isDeviceLocked = errorCode === 'REGISTRATION_TR_DEVICE_LOCKED';
  // `??` lets an empty fault text stand: '' hides the error of the service and renders no notice.
  // Only without any fault does `errorCode` get its turn.
  const error = fault?.text ?? (errorCode && !isDeviceLocked ? t(authErrorKey(errorCode)) : null);
  // Any edit takes back the last fault, and with it the mark on the field. An `errorCode` that is
  // still set then shows again, since only the owner can clear it.
  const change = (changes: Partial<RegistrationDraft>) => {
    setFault(null);
    onChange(changes);
  };

  function submit(event: SubmitEvent) {
    event.preventDefault();
    // Keeps a second submit from calling `onSubmit` again while the first is under way.
    if (loading) return;
    // While the username is still being checked, `availability` is null and the result is a fault,
    // not a wait; the form has to be sent again afterwards.
    const check = checkIdentity(draft, countryList.countries, handle.availability);
    if (check.kind === 'underage') return onUnderage(check.minimumAge);
    if (check.kind === 'invalid') {
      // Below the username it says already that it is taken.
      setFault({ text: check.text === 'unavailable' ? '' : copy[check.text], field: check.field });
      // Relies on the class names `account-field-…` that `RegistrationIdentityFields` gives its
      // four fields. If one is renamed there, the focus stays where it is without any error.
      const field = form.current?.querySelector(`.account-field-${check.field}`);
      // Of a date only a part may be missing. That of the month is no input.
      const missing = field?.querySelector<HTMLElement>('input[value=""], button[data-placeholder]');
      // With day 14, no month and year 1991 this finds the month's button. With 31, 2 and 1991
      // nothing is missing, so the focus goes to the first input, the day.
      (missing ?? field?.querySelector('input'))?.focus();
      return;
    }
    // Comes last, so a short password is mentioned only once the identity is in order.
    if (draft.password.length < shortestPassword) {
      return setFault({ text: t('register.error.passwordTooShort', { count: shortestPassword }) });
    }
    onSubmit(check.identity);
  }

  // Used within the labels of the checkboxes, inside the form. `type="button"` keeps a click from
  // submitting it, which a plain button would do.
  const documentLink = (document: 'terms' | 'privacy') => (
    <button type="button" className="shell-auth-link" onClick={() => setShown(document)}>
      {t(`legal.link.${document}`)}
    </button>
  );

  // The document modal is rendered beside the card and not within the form. The submit button
  // waits for both consents, which `checkIdentity` doesn't look at, and the notice about a locked
  // device gives way to a local fault.
  return (
    <AuthFrame name="registration" label={t('register.frameAria')}>
      <AuthCard className="account-registration" title={t('register.title')} subtitle={t('register.subtitle')}>
        {notice && (
          <Notice tone="success" icon="checkCircle">
            {notice}
          </Notice>
        )}
        <AgeAssuranceNotice onOpenPrivacy={() => setShown('privacy')} />
        <Form ref={form} className="shell-auth-form" onSubmit={submit}>
          <div className="account-registration-fields">
            <RegistrationIdentityFields
              draft={draft}
              onChange={change}
              invalid={fault?.field}
              handle={handle}
              countryList={countryList}
              disabled={loading}
            />
            <Field label={t('field.email')} disabled={loading}>
              <TextInput
                size="l"
                type="email"
                value={draft.email}
                onChange={email => change({ email })}
                autoComplete="email"
                placeholder={t('field.email.placeholder')}
                required
                disabled={loading}
              />
            </Field>
            <PasswordField
              label={t('field.password')}
              placeholder={t('field.newPassword.placeholder')}
              autoComplete="new-password"
              value={draft.password}
              onChange={password => change({ password })}
              disabled={loading}
            />
          </div>
          <div className="account-consents">
            <Checkbox
              checked={draft.hasAcceptedTerms}
              onChange={hasAcceptedTerms => change({ hasAcceptedTerms })}
              required
              disabled={loading}
              label={
                <>
                  {t('register.legal.agreePrefix')} {documentLink('terms')}
                </>
              }
            />
            <Checkbox
              checked={draft.hasReadPrivacy}
              onChange={hasReadPrivacy => change({ hasReadPrivacy })}
              required
              disabled={loading}
              label={
                <>
                  {t('register.legal.privacyPrefix')} {documentLink('privacy')}
                  {t('register.legal.agreeSuffix')}
                </>
              }
              hint={t('register.legal.privacyAcknowledgment')}
            />
          </div>
          {error && (
            <Notice tone="danger" icon="warning">
              {error}
            </Notice>
          )}
          {!fault && isDeviceLocked && (
            <Notice tone="warning" icon="lock">
              {copy.deviceLocked}
            </Notice>
          )}
          <Button
            kind="primary"
            size="l"
            type="submit"
            busy={loading}
            disabled={!draft.hasAcceptedTerms || !draft.hasReadPrivacy}
          >
            {loading ? t('register.submitting') : t('register.submit')}
          </Button>
        </Form>
        <footer className="shell-auth-card-foot">
          <button type="button" className="shell-auth-link" disabled={loading} onClick={onSwitchToLogin}>
            {t('register.haveAccount')}
          </button>
        </footer>
      </AuthCard>
      {shown && <LegalDocumentModal documentId={shown} onClose={() => setShown(null)} />}
    </AuthFrame>
  );
}
