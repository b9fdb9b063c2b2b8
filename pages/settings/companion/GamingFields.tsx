/*
 * Edits the gaming part of the companion preferences without keeping a copy: what is shown comes
 * from chosen, and each change goes up through onChange as a partial object holding just the
 * fields that differ. The one local state is the game name being typed. The switch appears on
 * Windows alone, while the name field and the chips depend on gamingAutoDetect itself. Switching
 * detection on also sends gamingAutoDetectionExplicit: true; switching it off spreads false, which
 * adds nothing, so that flag is left as it was.
 */
import { type KeyboardEvent, useState } from 'react';
import type { CompanionPreferences } from '#contract/exchanges/companionExchanges.ts';
import { desktopRuntimeInfo } from '#core/platform/desktopRuntimeInfo.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Chip } from '#ui/choices/Chip.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import './GamingFields.css';

interface GamingFieldsProps {
  chosen: CompanionPreferences;
  onChange(changes: Partial<CompanionPreferences>): void;
}

/**
 * Each pair is a stored policy and the key of its label; as const keeps the values literal, so
 * that the Select hands back a valid policy.
 */
const policies = [
  ['direct-messages', 'companionSettings.dmOnly'],
  ['room-messages', 'companionSettings.roomMessages'],
  ['mute', 'companionSettings.mute'],
] as const;

/** What small windows do while the person plays. Only Windows tells which games run. */
export function GamingFields({ chosen, onChange }: GamingFieldsProps) {
  const { t } = useSettingsTranslation();
  const { t: tCommon } = useTranslation('common');
  const [name, setName] = useState('');
  const { gamingAutoDetect: isOn, gamingProcessNames: games, gamingNotificationPolicy } = chosen;

  // Blank text and other keys return before preventDefault, so they keep their usual effect in the
  // input.
  function add(event: KeyboardEvent) {
    if (event.key !== 'Enter' || !name.trim()) return;
    event.preventDefault();
    // The list is sent whole and as a new array: ['a.exe'] with 'b.exe' typed becomes ['a.exe',
    // 'b.exe'], and chosen stays untouched.
    onChange({ gamingProcessNames: [...games, name] });
    setName('');
  }
  return (
    <section className="settings-gaming">
      <h3>{tCommon('companionSettings.gaming')}</h3>
      {desktopRuntimeInfo.getInfo().platform === 'windows' ? (
        <Switch
          label={t('companion.gamingAutoDetect.label')}
          hint={t('companion.gamingAutoDetect.hint')}
          checked={isOn}
          // The host looks at nothing that the person hasn't agreed to.
          onChange={isOn => onChange({ gamingAutoDetect: isOn, ...(isOn && { gamingAutoDetectionExplicit: true }) })}
        />
      ) : (
        <p>{tCommon('companionSettings.gamingUnsupported')}</p>
      )}
      {isOn && (
        <Field
          label={tCommon('companionSettings.gameProcesses')}
          hint={games.length ? tCommon('companionSettings.gamingLocalCheck') : undefined}
          error={games.length ? undefined : t('companion.games.missing')}
        >
          <TextInput value={name} placeholder={t('companion.games.add')} onChange={setName} onKeyDown={add} />
        </Field>
      )}
      {isOn && games.length > 0 && (
        <div>
          {games.map(game => (
            <Chip key={game} onRemove={() => onChange({ gamingProcessNames: games.filter(other => other !== game) })}>
              {game}
            </Chip>
          ))}
        </div>
      )}
      <SettingRow
        label={tCommon('companionSettings.gamingNotifications')}
        control={
          <Select
            aria-label={tCommon('companionSettings.gamingNotifications')}
            value={gamingNotificationPolicy}
            options={policies.map(([value, text]) => ({ value, label: tCommon(text) }))}
            onChange={gamingNotificationPolicy => onChange({ gamingNotificationPolicy })}
          />
        }
      />
    </section>
  );
}
