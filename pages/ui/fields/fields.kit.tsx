import { useState } from 'react';
import { Kbd } from '#ui/controls/Kbd.tsx';
import type { KitSection } from '#ui/kit/kitSection.ts';
import { Field } from './Field.tsx';
import { SearchInput } from './SearchInput.tsx';
import { Select } from './Select.tsx';
import { TextArea } from './TextArea.tsx';
import { TextInput } from './TextInput.tsx';

const categories = ['Crafts and making', 'Games', 'Music', 'Learning'].map(label => ({ value: label, label }));

function Fields() {
  const [name, setName] = useState('');
  const [handle, setHandle] = useState('@aurora');
  const [category, setCategory] = useState('Crafts and making');
  const [about, setAbout] = useState('');
  const [query, setQuery] = useState('');
  const placeholder = 'Community name';
  return (
    <>
      <div className="ui-kit-fields">
        <Field label="Rest">
          <TextInput value={name} onChange={setName} placeholder={placeholder} />
        </Field>
        <Field label="Hover">
          <TextInput value={name} onChange={setName} placeholder={placeholder} data-shown="hover" />
        </Field>
        <Field label="Focus">
          <TextInput value="Aurora Makers" onChange={setName} data-shown="focus" />
        </Field>
        <Field label="Disabled" disabled>
          <TextInput value="Aurora Makers" onChange={setName} />
        </Field>
      </div>
      <Field label="Handle" error={handle === '@aurora' && 'This handle is taken. Try aurora-makers.'}>
        <TextInput value={handle} onChange={setHandle} />
      </Field>
      <Field label="Category">
        <Select options={categories} value={category} onChange={setCategory} />
      </Field>
      <Field label="Description" hint="Up to 300 characters.">
        <TextArea value={about} onChange={setAbout} placeholder="What is it about?" />
      </Field>
      <SearchInput value={query} onChange={setQuery} placeholder="Search in a panel" end={<Kbd>Ctrl F</Kbd>} />
    </>
  );
}

export const section: KitSection = { title: 'Fields', order: 410, Sample: Fields };
