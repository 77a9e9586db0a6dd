# Not now: two knuckles on a full box.
loudness tap
tone  pitch 210>120|224>128|198>113 for 0.05 attack 0.002 fall 0.06
tone  pitch 170>95|181>101|160>90 at 0.09 for 0.06 attack 0.002 fall 0.08
noise low 700>300 at 0.09 for 0.05 attack 0.002 fall 0.05 gain -9
