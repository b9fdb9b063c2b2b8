/*
 * Renders the inputs that make up the identity: name, username, date of birth and country. It
 * keeps no entries of its own; every input reports a partial change of the draft, and the states
 * of the username check and the country list are passed in by the form. From these it works out
 * hints, placeholders and which field is marked. The class names on the fields are also what the
 * form searches by when it moves the focus to a fault.
 */
import { useId, useMemo } from 'react';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { Combobox } from '#ui/fields/Combobox.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { registrationCopy } from '../../registration/registrationCopy.ts';
import type { IdentityField } from './checkIdentity.ts';
import type { RegistrationDraft } from './registrationDraft.ts';
import type { useHandleCheck } from './useHandleCheck.ts';
import type { useRegistrationCountries } from './useRegistrationCountries.ts';
import './RegistrationIdentityFields.css';

/**
 * `handle` and `countryList` are the results of the form's own hooks. Calling the hooks again here
 * would give the fields a state apart from the one that is checked on submit.
 */
interface RegistrationIdentityFieldsProps {
  draft: RegistrationDraft;
  onChange: (changes: Partial<RegistrationDraft>) => void;
  handle: ReturnType<typeof useHandleCheck>;
  countryList: ReturnType<typeof useRegistrationCountries>;
  /**
   * Locks all fields during a request; the country is locked besides until its list is ready.
   */
  disabled: boolean;
  /** What has to be mended first. */
  invalid: IdentityField | undefined;
}

export function RegistrationIdentityFields({
  draft,
  onChange,
  handle,
  countryList,
  disabled,
  invalid,
}: RegistrationIdentityFieldsProps) {
  const copy = registrationCopy(useLocale());
  const { countries, status } = countryList;
  const { candidate, availability } = handle;
  const privacyId = useId();

  const answers = { AVAILABLE: copy.available, UNAVAILABLE: copy.unavailable, UNKNOWN: copy.checkFailed };
  // Without a candidate the hint tells the rule for usernames. With one it says that the check is
  // running until `availability` is set, and then gives the answer: for "mira" first the text for
  // checking, then perhaps the one for available.
  const news = candidate === null ? copy.usernameHint : availability ? answers[availability] : copy.checking;
  // Shows the username as it will be taken when that differs from what was typed, such as "mira.n"
  // for "Mira.N".
  const preview = candidate !== null && candidate !== draft.username;
  // One text for each status of the list, so the locked field says itself whether it is loading or
  // has failed.
  const placeholders = { loading: copy.loadingCountries, failed: copy.countryError, ready: copy.chooseCountry };

  // The fields stand in another order than `checkIdentity` goes through them: it starts with the
  // country, which is last here. The username counts as invalid as soon as it is known to be
  // taken, even before a submit, but repeats the rule as an error only when there is no candidate.
  // An empty month is passed as null, so that the select shows its placeholder. `useMonths` is a
  // hook though it is called among the props, so that select must not become conditional.
  return (
    <>
      <Field
        className="account-field-fullName"
        label={copy.fullName}
        disabled={disabled}
        invalid={invalid === 'fullName'}
      >
        <TextInput
          size="l"
          value={draft.fullName}
          onChange={fullName => onChange({ fullName })}
          autoComplete="name"
          maxLength={100}
          required
          disabled={disabled}
          data-first-focus
        />
      </Field>
      <Field
        className="account-field-username"
        label={copy.username}
        disabled={disabled}
        invalid={invalid === 'username' || availability === 'UNAVAILABLE'}
        error={invalid === 'username' && candidate === null && copy.usernameHint}
        hint={
          <span role="status" data-availability={availability}>
            {news} {preview && <span>{copy.usernamePreview({ username: candidate })}</span>}
          </span>
        }
      >
        <TextInput
          size="l"
          value={draft.username}
          onChange={username => onChange({ username })}
          autoComplete="username"
          autoCapitalize="none"
          spellCheck={false}
          maxLength={64}
          required
          disabled={disabled}
        />
        {availability === 'UNKNOWN' && (
          <button type="button" className="shell-auth-link" onClick={handle.retry}>
            {copy.retry}
          </button>
        )}
      </Field>
      <fieldset className="account-birth-date account-field-birthDate" disabled={disabled} aria-describedby={privacyId}>
        <legend>{copy.birthDate}</legend>
        <TextInput
          size="l"
          aria-label={copy.day}
          placeholder={copy.day}
          value={draft.day}
          onChange={day => onChange({ day })}
          inputMode="numeric"
          autoComplete="bday-day"
          maxLength={2}
          aria-required
          disabled={disabled}
        />
        <Select
          size="l"
          aria-label={copy.month}
          placeholder={copy.month}
          options={useMonths()}
          value={draft.month || null}
          onChange={month => onChange({ month })}
          disabled={disabled}
        />
        <TextInput
          size="l"
          aria-label={copy.year}
          placeholder={copy.year}
          value={draft.year}
          onChange={year => onChange({ year })}
          inputMode="numeric"
          autoComplete="bday-year"
          maxLength={4}
          aria-required
          disabled={disabled}
        />
        <small id={privacyId}>{copy.birthPrivacy}</small>
      </fieldset>
      <Field
        className="account-field-country"
        label={copy.country}
        disabled={disabled || status !== 'ready'}
        invalid={invalid === 'country'}
      >
        <Combobox
          size="l"
          options={countries.map(({ code, name }) => ({ value: code, label: name }))}
          value={draft.country}
          onChange={country => onChange({ country })}
          placeholder={placeholders[status]}
          disabled={disabled || status !== 'ready'}
        />
        {status === 'failed' && (
          <button type="button" className="shell-auth-link" onClick={countryList.retry}>
            {copy.retry}
          </button>
        )}
      </Field>
    </>
  );
}

/**
 * The twelve months, named in the language of the interface, with the values "1" to "12" that the
 * draft stores.
 */
function useMonths() {
  const locale = useLocale();
  // Kept while the locale stays the same, so typing in a field doesn't format all the names again.
  return useMemo(() => {
    // The zone has to match `Date.UTC` below. In a zone west of Greenwich the first instant of
    // January 2000 is still December 1999, and every name would be one month off.
    const format = new Intl.DateTimeFormat(getUiLanguageTag(locale), { month: 'long', timeZone: 'UTC' });
    // `at` counts from 0 as `Date.UTC` does, the value from 1: 0 gives "1" and January, 11 gives
    // "12" and December. The year has no influence on the names.
    return Array.from({ length: 12 }, (_, at) => ({
      value: String(at + 1),
      label: format.format(new Date(Date.UTC(2000, at))),
    }));
  }, [locale]);
}
