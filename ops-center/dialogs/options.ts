/*
 * Builds the choices for the forms' Select fields from the plan's vocabulary. The value is what
 * gets stored and the label what is read, so translating changes only the label.
 */
import type { Option } from '#ui/choices/option.ts';
import { nameProgram, statusNames } from '../frame/names.ts';
import { programs, STATUS_VALUES, stages } from '../plan/vocabulary.ts';
import type { PlanningTranslator } from '../planningTexts.ts';

export const statusOptions = (t: PlanningTranslator): readonly Option[] =>
  STATUS_VALUES.map(value => ({ value, label: t(`status.${statusNames[value]}`) }));

export const stageOptions = (t: PlanningTranslator): readonly Option[] =>
  stages.map(value => ({ value, label: t(`stage.${value}`) }));

/**
 * The value all isn't among the programs and is put first here; nameProgram knows it too.
 */
export const programOptions = (t: PlanningTranslator): readonly Option[] =>
  (['all', ...programs] as const).map(value => ({ value, label: nameProgram(value, t) }));
