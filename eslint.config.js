// @ts-check
import angular from 'angular-eslint';
import tseslint from 'typescript-eslint';

export default tseslint.config(
  { ignores: ['dist/', '.angular/', 'screenshots/', '**/*.js', '**/*.mjs'] },
  {
    files: ['**/*.ts'],
    extends: [
      ...tseslint.configs.recommendedTypeChecked,
      ...tseslint.configs.stylisticTypeChecked,
      ...angular.configs.tsRecommended,
    ],
    languageOptions: {
      parserOptions: {
        project: ['./tsconfig.app.json', './tsconfig.spec.json', './tsconfig.node.json'],
        tsconfigRootDir: import.meta.dirname,
      },
    },
    processor: angular.processInlineTemplates,
    rules: {
      '@angular-eslint/component-selector': [
        'error',
        { type: 'element', prefix: ['zen', 'app'], style: 'kebab-case' },
      ],
      '@angular-eslint/directive-selector': 'off',
      // Some outputs are named like a native event; their components stop the native one.
      '@angular-eslint/no-output-native': 'off',
      '@typescript-eslint/consistent-type-definitions': 'off',
      '@typescript-eslint/no-extraneous-class': 'off',
      // A method reference passed to a subject needs no wrapper, and neither does a navigation.
      '@typescript-eslint/no-misused-promises': ['error', { checksVoidReturn: false }],
      '@typescript-eslint/non-nullable-type-assertion-style': 'off',
      // An empty text often means the same as none here.
      '@typescript-eslint/prefer-nullish-coalescing': 'off',
      // The server's plug-ins must be asynchronous functions.
      '@typescript-eslint/require-await': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      'no-restricted-syntax': [
        'error',
        {
          selector:
            "ClassDeclaration:has(> Decorator[expression.callee.name='Component']) > ClassBody > PropertyDefinition[readonly!=true][accessibility!='private'][static!=true]",
          message: 'What a template reads is a readonly signal; anything else is private.',
        },
      ],
    },
  },
  // The shell knows the core, and the core only itself; neither knows a feature.
  ...Object.entries({ core: 'core', shell: 'core|shell' }).map(
    /** @returns {import('typescript-eslint').ConfigWithExtends} */
    ([folder, known]) => ({
      files: [`src/app/${folder}/**/*.ts`],
      rules: {
        'no-restricted-imports': [
          'error',
          {
            patterns: [
              {
                regex: `^@(?!(angular|testing|vitest|${known})/)`,
                message: 'The ground knows nothing above it; have it handed in from there.',
              },
            ],
          },
        ],
      },
    }),
  ),
  {
    files: ['**/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
  },
);
