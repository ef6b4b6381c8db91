import { exec } from 'node:child_process'

/** All checks that need no browser, in parallel. Only failures print their output. */
const checks = [
  'vue-tsc --noEmit',
  'eslint .',
  'prettier --check --log-level warn .',
  'vitest run --project "unit*"',
]

const env = process.stdout.isTTY ? { ...process.env, FORCE_COLOR: '1' } : process.env

for (const check of checks) {
  exec(check, { env, maxBuffer: 100_000_000 }, (failure, output, errors) => {
    console.log(failure ? `FAILED  ${check}\n${output}${errors}` : `ok      ${check}`)
    if (failure) process.exitCode = 1
  })
}
