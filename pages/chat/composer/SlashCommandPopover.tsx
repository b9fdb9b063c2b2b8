import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { iconRegistry } from '#ui/icons/iconRegistry.ts';
import type { SlashCommand } from '../text/slashCommandRegistry.ts';
import { SuggestionList } from './parts/SuggestionList.tsx';

interface SlashCommandPopoverProps {
  id?: string | undefined;
  commands: readonly SlashCommand[];
  activeIndex: number;
  onSelect: (command: SlashCommand) => void;
}

/** The commands that the text may be the beginning of. */
export function SlashCommandPopover({ id, commands, activeIndex, onSelect }: SlashCommandPopoverProps) {
  const { t } = useTranslation('messaging');
  if (!commands.length) return null;
  return (
    <SuggestionList
      id={id}
      label={t('slash.suggestions')}
      activeIndex={activeIndex}
      onSelect={index => onSelect(commands[index]!)}
      suggestions={commands.map(({ name, usage }) => ({
        key: name,
        start: <Icon name={iconRegistry.messageComposer.command} size={18} />,
        title: `/${name}`,
        detail: t(`slash.${name}`),
        // Most are called by their name alone.
        end: usage !== `/${name}` && <code>{usage}</code>,
      }))}
    />
  );
}
