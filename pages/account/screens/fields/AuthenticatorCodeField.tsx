import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { authErrorKey } from '../../auth/authErrorMap.ts';
import type { AuthErrorCode } from '../../auth/authResult.ts';
import './AuthenticatorCodeField.css';

interface AuthenticatorCodeFieldProps {
  value: string;
  onChange: (code: string) => void;
  /** How the last code was taken. */
  errorCode: AuthErrorCode | null;
}

/** Takes a code as people paste it: with blanks, or with words around it. */
export function AuthenticatorCodeField({ value, onChange, errorCode }: AuthenticatorCodeFieldProps) {
  const { t } = useTranslation('auth');
  const isWrong = errorCode === 'AUTH_INVALID_INPUT';
  const error = errorCode && t(isWrong ? 'approved.mfaCodeBad' : authErrorKey(errorCode));
  return (
    <Field label={t('login.mfa.codeLabel')} error={error && <span role="alert">{error}</span>}>
      <TextInput
        className="account-code"
        size="l"
        value={value}
        onChange={typed => onChange(typed.replaceAll(/\D/g, '').slice(0, 6))}
        inputMode="numeric"
        autoComplete="one-time-code"
        pattern="\d{6}"
        placeholder="000000"
        required
        data-first-focus
      />
    </Field>
  );
}
