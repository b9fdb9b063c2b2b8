import { useState } from 'react';
import type { KitSection } from '#ui/kit/kitSection.ts';
import { Labelled } from '#ui/kit/Labelled.tsx';
import { Checkbox } from './Checkbox.tsx';
import { RadioGroup } from './RadioGroup.tsx';
import { Slider } from './Slider.tsx';
import { Switch } from './Switch.tsx';
import { Tabs } from './Tabs.tsx';

const sections = ['Overview', 'Members', 'Events'].map(label => ({ value: label, label }));
const audiences = [
  { value: 'everyone', label: 'Everyone', hint: 'Anybody can find and join it.' },
  { value: 'invited', label: 'Invited people' },
  { value: 'nobody', label: 'Nobody', disabled: true },
];

function Choices() {
  const [isOn, setOn] = useState(true);
  const [section, setSection] = useState('Overview');
  const [audience, setAudience] = useState('everyone');
  const [volume, setVolume] = useState(0.6);
  const turn = () => setOn(!isOn);
  return (
    <>
      <Labelled>
        <Checkbox aria-label="Off" checked={!isOn} onChange={turn} />
        <Checkbox aria-label="On" checked={isOn} onChange={turn} />
        <Checkbox aria-label="Mixed" checked="mixed" onChange={turn} />
        <Checkbox aria-label="Focus" checked={false} onChange={turn} data-shown="focus" />
        <Checkbox aria-label="Disabled" checked={false} disabled onChange={turn} />
      </Labelled>
      <Labelled>
        <Switch aria-label="Off" checked={!isOn} onChange={turn} />
        <Switch aria-label="On" checked={isOn} onChange={turn} />
        <Switch aria-label="Focus" checked={isOn} onChange={turn} data-shown="focus" />
        <Switch aria-label="Disabled" checked disabled onChange={turn} />
      </Labelled>
      <Checkbox checked={isOn} onChange={turn} label="Send me a summary" hint="Every Monday morning." />
      <Switch checked={isOn} onChange={turn} label="Play sounds" hint="For messages that mention you." />
      <RadioGroup label="Audience" options={audiences} value={audience} onChange={setAudience} />
      <Tabs label="Sections" options={sections} value={section} onChange={setSection} />
      <Slider
        label="Microphone volume"
        value={volume}
        onChange={setVolume}
        max={1}
        step={0.01}
        format={{ style: 'percent' }}
      />
    </>
  );
}

export const section: KitSection = { title: 'Choices', order: 420, Sample: Choices };
