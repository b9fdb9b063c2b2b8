import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { DeviceSelect } from './DeviceSelect.tsx';

const named = { deviceId: 'desk', label: 'Desk', labelIsFallback: false };
const nameless = { deviceId: 'default', label: 'Microphone 1', labelIsFallback: true };

test.each([
  ['its name', [named], 'Desk', false],
  ['the system’s choice while it has no name', [nameless], 'System default', true],
  ['that there is none', [], 'No microphone found', true],
])('a device shows %s', (_, devices, text, isDisabled) => {
  render(
    <I18nProvider locale="en">
      <DeviceSelect
        label="Microphone"
        devices={devices}
        chosenId="default"
        none="No microphone found"
        onChoose={() => {}}
      />
    </I18nProvider>,
  );
  const select = screen.getByRole<HTMLButtonElement>('combobox', { name: 'Microphone' });
  expect([select.textContent, select.disabled]).toEqual([text, isDisabled]);
});
