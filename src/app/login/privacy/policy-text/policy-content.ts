import { PrivacyPolicy } from '@core/account/account.model';

type PolicyContent = Pick<PrivacyPolicy['content'][number], 'title' | 'content'>;

/** The policy in the language, else in German; empty when it exists in neither. */
export function policyContent({ content }: PrivacyPolicy, language: string | null): PolicyContent {
  const entryIn = (code: string | null) => content.find((entry) => entry.language === code);
  return entryIn(language) ?? entryIn('de') ?? { title: '', content: '' };
}
