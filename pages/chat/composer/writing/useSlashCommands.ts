import { type KeyboardEvent, useState } from 'react';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { communityMessagingCopy } from '../../copy/communityMessagingCopy.ts';
import {
  BUILTIN_SLASH_COMMANDS,
  type SlashCommand,
  type SlashCommandPermissions,
  slashCommandRegistry,
} from '../../text/slashCommandRegistry.ts';

interface SlashCommandOptions {
  readonly permissions: SlashCommandPermissions;
  /** The tools that commands open. */
  readonly tools: { readonly [Name in keyof SlashCommandPermissions]: (() => void) | undefined };
  write(text: string): void;
}

const allCommands = BUILTIN_SLASH_COMMANDS.map(({ name }) => `/${name}`).join(' ');
const refusals = { invite: 'inviteDenied', topic: 'topicDenied', poll: 'pollUnavailable' } as const;

/** The commands that the text may be the beginning of, and what they do. */
export function useSlashCommands(text: string, { permissions, tools, write }: SlashCommandOptions) {
  const locale = useLocale();
  const [chosen, setChosen] = useState(0);
  const [hiddenText, setHiddenText] = useState<string>();
  const commands = text === hiddenText ? [] : slashCommandRegistry.getSuggestions(text, permissions);
  const count = commands.length;
  const activeIndex = Math.min(chosen, count - 1);

  function run({ name, permission }: SlashCommand): void {
    setChosen(0);
    write(slashCommandRegistry.applyTextCommand(name) ?? '');
    if (name === 'help') pushToast(communityMessagingCopy(locale, 'commandHelp', { commands: allCommands }));
    if (!permission) return;
    const open = tools[permission];
    if (open) open();
    else pushToast(communityMessagingCopy(locale, refusals[permission]), permission === 'poll' ? 'info' : 'error');
  }

  /** Nobody wants "/topic" to be read by all: what is exactly a command that they may not use stays in the field. */
  function refuse(): boolean {
    const typed = text.trim().toLowerCase();
    const denied = BUILTIN_SLASH_COMMANDS.find(({ name }) => typed === `/${name}`);
    if (!denied || slashCommandRegistry.canUseCommand(denied, permissions)) return false;
    pushToast(communityMessagingCopy(locale, 'commandDenied'), 'error');
    return true;
  }

  return {
    refuse,
    commands,
    activeIndex,
    run,
    /** Answers whether the key was meant for the list. */
    handleKey(event: KeyboardEvent): boolean {
      const isChoice = event.key === 'Enter' && !event.shiftKey;
      if (!count || !(isChoice || ['ArrowDown', 'ArrowUp', 'Escape'].includes(event.key))) return false;
      event.preventDefault();
      if (event.key === 'ArrowDown') setChosen((activeIndex + 1) % count);
      if (event.key === 'ArrowUp') setChosen((activeIndex - 1 + count) % count);
      if (event.key === 'Escape') setHiddenText(text);
      if (isChoice) run(commands[activeIndex]!);
      return true;
    },
  };
}
