import { type SubmitEvent, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { AuthCard } from '#shell/entrance/AuthCard.tsx';
import { AuthFrame } from '#shell/entrance/AuthFrame.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Form } from '#ui/fields/Form.tsx';
import type { AuthErrorCode } from '../../auth/authResult.ts';
import { PersonalDataNotice } from '../../legal/PersonalDataNotice.tsx';
import { AuthenticatorCodeField } from '../fields/AuthenticatorCodeField.tsx';
import { useKeptFocus } from '../fields/useKeptFocus.ts';

interface SecondFactorFrameProps {
  loading: boolean;
  errorCode: AuthErrorCode | null;
  onVerify: (code: string) => void;
  onCancel: () => void;
}

export function SecondFactorFrame({ loading, errorCode, onVerify, onCancel }: SecondFactorFrameProps) {
  const { t } = useTranslation('auth');
  const [code, setCode] = useState('');
  useKeptFocus(loading);

  function submit(event: SubmitEvent) {
    event.preventDefault();
    if (!loading && code.length === 6) onVerify(code);
  }

  return (
    <AuthFrame name="secondFactor" label={t('login.mfa.frameAria')}>
      <AuthCard eyebrow={t('login.mfa.eyebrow')} title={t('login.mfa.title')} subtitle={t('login.mfa.note')}>
        <PersonalDataNotice context="account" />
        <Form className="shell-auth-form" onSubmit={submit}>
          <AuthenticatorCodeField value={code} onChange={setCode} errorCode={errorCode} />
          <Button kind="primary" size="l" type="submit" icon="lock" busy={loading} disabled={code.length < 6}>
            {loading ? t('login.mfa.verifying') : t('login.mfa.verify')}
          </Button>
          <Button kind="quiet" disabled={loading} onClick={onCancel}>
            {t('login.mfa.back')}
          </Button>
        </Form>
      </AuthCard>
    </AuthFrame>
  );
}
